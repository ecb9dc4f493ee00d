namespace KorvoStudios.KorvoUI.Styles;

public interface IKUIStylable<in T>
{
    T Style { set; }
}

/// <summary>Takes the colours of the screen that it stands on.</summary>
public interface IKUIStylable : IKUIStylable<KUIStyleResource?>;
