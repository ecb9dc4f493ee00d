using System.Diagnostics.CodeAnalysis;

namespace Game;

public sealed partial class DraggableObjectsManager
{
    public const float SLIDE_OUT_ANIMATION_TIME = 0.5f;
    public const int MAX_SLIDE_OUT_BEFORE_RESETTING = 5;

    private static readonly Vector3 s_SlideOutItemOffset = new(90f, 0f, -0.01f);
    private static readonly Vector3 s_YTextBubblesOffset = new(0f, 300f, 0f);
    private static readonly Vector3 s_YStickerOffset = new(0f, 100f, 0f);

    private Vector3 m_NextSlideOutItemPosition = Vector3.One;
    private bool m_SlideOutPositionCalculated;
    private int m_CurrentSlideOutXIncrement;
    private SceneAssetData? m_SlideOutSceneAssetData;
    private InterpolationAnimation? m_SlideOut;

    /// <summary>A tapped thing is on its way.</summary>
    [MemberNotNullWhen(true, nameof(m_SlideOutSceneAssetData))]
    public bool IsAnimating => m_SlideOutSceneAssetData != null;

    /// <summary>One more place in the row is taken.</summary>
    public void UpdateSlideOutIncrement() => m_CurrentSlideOutXIncrement++;

    private void SlideOut(SceneAssetData data)
    {
        data.WorldPosition = GetNextPosition() + data.SubCategory switch
        {
            AssetsManager.AssetsSubCategories.Objects => s_YStickerOffset,
            AssetsManager.AssetsSubCategories.TextBubbles => s_YTextBubblesOffset,
            _ => Vector3.Zero,
        };
        if (data.ScrollerItemContainerObj is not { } container || Clones?.Clone(container) == null)
        {
            Place(data);
            return;
        }
        // caught in flight, it would be copied a second time
        container.Get<ItemContainer>()?.IsAnimating = true;
        m_SlideOutSceneAssetData = data;
        m_SlideOut = InterpolationAnimation.InterpolateObject(container, data.WorldPosition, container.Transform.EulerAngles, container.Transform.LossyScale,
            SLIDE_OUT_ANIMATION_TIME, InterpolationAnimation.EaseInOutType.Linear, OnSlidOut);
        m_SlideOut._IsLocal = false;
        m_SlideOut.StartAnimation();
    }

    private void OnSlidOut(SceneObject container)
    {
        if (m_SlideOutSceneAssetData is not { } data)
            return;
        m_SlideOutSceneAssetData = null;
        Place(data);
        // a dropped one may lie half outside, if the player likes
        if (data.AssetContainer.Exists())
            data.AssetContainer.Get<DraggableObject>()?.KeepInPicture(isWhole: true);
    }

    /// <summary>Six to a row, over and over, each a little nearer.</summary>
    private Vector3 GetNextPosition()
    {
        if (!assetSlideOutStartPoint.Exists())
            return m_NextSlideOutItemPosition;
        var start = assetSlideOutStartPoint.Transform.Position;
        if (!m_SlideOutPositionCalculated)
            m_NextSlideOutItemPosition = start;
        else if (m_CurrentSlideOutXIncrement > MAX_SLIDE_OUT_BEFORE_RESETTING)
        {
            m_CurrentSlideOutXIncrement = 0;
            m_NextSlideOutItemPosition = start with { Z = m_NextSlideOutItemPosition.Z + s_SlideOutItemOffset.Z };
        }
        else
            m_NextSlideOutItemPosition += s_SlideOutItemOffset;
        m_SlideOutPositionCalculated = true;
        UpdateSlideOutIncrement();
        return m_NextSlideOutItemPosition;
    }
}
