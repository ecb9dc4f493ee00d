namespace Framework;

/// <summary>Gives a plane that lies in its own x and z the proportions of its texture, by shortening one side.</summary>
public sealed class ScaleToRatio : Component
{
    protected override void OnStart()
    {
        if (Get<Renderer>()?.SharedMaterial?.MainTexture is not { } texture)
            return;
        var scale = Transform.LocalScale;
        if (texture.Height < texture.Width && scale.Z >= scale.X)
            scale.Z = scale.X * texture.Height / texture.Width;
        else if (texture.Width < texture.Height && scale.X >= scale.Z)
            scale.X = scale.Z * texture.Width / texture.Height;
        Transform.LocalScale = scale;
    }
}
