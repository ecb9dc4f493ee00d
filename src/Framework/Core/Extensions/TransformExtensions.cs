namespace KorvoStudios.Extensions;

public static class TransformExtensions
{
    /// <summary>Gives the object that scale in the world. Below something scaled to nothing, its own scale stays.</summary>
    public static void SetLossyScale(this Transform self, Vector3 lossyScale)
    {
        var above = self.Parent?.LossyScale ?? Vector3.One;
        var scale = lossyScale.Div(above);
        self.LocalScale = new(above.X == 0f ? self.LocalScale.X : scale.X, above.Y == 0f ? self.LocalScale.Y : scale.Y,
            above.Z == 0f ? self.LocalScale.Z : scale.Z);
    }

    public static void ResetLocalValues(this Transform self)
    {
        self.LocalScale = Vector3.One;
        self.LocalPosition = Vector3.Zero;
        self.LocalEulerAngles = Vector3.Zero;
    }

    /// <summary>Adds this object and those below it whose names contain the text, parents first.</summary>
    public static void FindChildrenByName(this Transform self, List<Transform> children, string name, bool ignoreCase)
    {
        if (self.Owner.Name.Contains(name, ignoreCase ? StringComparison.CurrentCultureIgnoreCase : StringComparison.CurrentCulture))
            children.Add(self);
        foreach (var child in self.Children)
            child.FindChildrenByName(children, name, ignoreCase);
    }
}
