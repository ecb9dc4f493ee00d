namespace KorvoStudios.KorvoUI;

/// <summary>Surrounds the control that the arrow keys have come to. Who uses a finger doesn't need it and doesn't see it.</summary>
public sealed class SelectionFrame : KUIImage
{
    private const float MARGIN = 12f;

    public SelectionFrame() => (IsHitTarget, Color) = (false, Color.Clear);

    protected override void OnLateUpdate()
    {
        var area = EventSystem.Current is { IsSteeredByKeys: true, SelectedObject: { IsActiveInHierarchy: true } selected } ? selected.Get<Rectangle>() : null;
        Color = area is null ? Color.Clear : Color.White;
        if (area is null)
            return;
        Transform.Position = area.Transform.ToWorld(new(area.Area.Center, 0f));
        Rectangle.Size = area.Size + new Vector2(2f * MARGIN);
        // the screen was filled after the frame was made
        if (Transform.SiblingIndex < Transform.Parent!.ChildCount - 1)
            Transform.SetAsLastSibling();
    }
}
