namespace Game;

/// <summary>A picture close before the words on whose object it lies, however long they are and on however many lines.</summary>
public sealed class CaptionIcon : KUIImage, ILayoutController
{
    /// <summary>The words stand so far right of the middle that the middle lies between both ends.</summary>
    public const float WORDS_X = (WIDTH + GAP) / 2f;

    // without the clear margins that all icons have
    private const float WIDTH = 36f;
    private const float GAP = 20f;

    public void SetLayoutVertical() => Rectangle.Position = new(-Owner.Parent!.Get<Label>()!.ShownWidth / 2f - GAP - WIDTH / 2f, 0f);
}
