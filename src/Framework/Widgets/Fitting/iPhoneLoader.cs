namespace Framework;

/// <summary>On narrow screens a frame gets narrower, and anything else a plain touch box.</summary>
public sealed class iPhoneLoader : Component
{
    private const float BOX_DEPTH = 0.1f;

    [Authored] public bool isAFrame;
    [Authored] public SpriteClip[]? iPhoneSpriteAnimation;
    [Authored] public Vector2 iPhoneFrameScaling = new(0.9f, 1f);
    [Authored] public Vector2 iPhoneAssetTranslation;

    protected override void OnStart() => FitTo(ScreenFacts.Real);

    protected override void OnDestroy() => iPhoneSpriteAnimation = null;

    public void FitTo(ScreenFacts screen)
    {
        if (screen.Ratio < HardwareManager.RATIO_3_2)
            return;
        if (isAFrame)
            Transform.LocalScale = new(Transform.LocalScale.X * iPhoneFrameScaling.X, Transform.LocalScale.Y * iPhoneFrameScaling.Y, 1f);
        else
            ReplaceCollider(Owner);
    }

    /// <summary>By a box of the size of its picture. None for an object without a collider.</summary>
    internal static BoxCollider? ReplaceCollider(SceneObject thing)
    {
        if (thing.Get<Collider>() is not { } old)
            return null;
        old.DestroyNow();
        var box = thing.Add<BoxCollider>();
        box.Size = box.Size with { Z = BOX_DEPTH };
        return box;
    }
}

/// <summary>Marks an object that is meant for screens with a notch.</summary>
public sealed class iPhoneX : Component;
