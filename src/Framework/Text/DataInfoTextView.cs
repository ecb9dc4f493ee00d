/*
 * Turns an int, a float or a string into text with the FormatData of that type and writes it to
 * the text mesh; subclasses override FormatData to change the form.
 */
using System.Globalization;

namespace Framework;

/// <summary>Shows a number or a word. Its kinds say in what form.</summary>
public abstract class DataInfoTextView : Component
{
    [Authored] public TextMesh? m_TextMesh;

    public virtual void UpdateView(int data) => UpdateText(FormatData(data));

    public virtual void UpdateView(string data) => UpdateText(FormatData(data));

    public virtual void UpdateView(float data) => UpdateText(FormatData(data));

    protected virtual string FormatData(int data) => data.ToString(CultureInfo.InvariantCulture);

    protected virtual string FormatData(string data) => data;

    /// <summary>
    /// The invariant culture writes 1.5 with a point on every device.
    /// </summary>
    protected virtual string FormatData(float data) => data.ToString(CultureInfo.InvariantCulture);

    protected void UpdateText(string text) => m_TextMesh?.Text = text;
}
