using System.Text;

namespace Vantor;

/// <summary>Named texts, as a browser posts them.</summary>
public sealed class WebForm
{
    private readonly List<string> m_Fields = [];

    public byte[] Body => Encoding.ASCII.GetBytes(string.Join('&', m_Fields));

    public Dictionary<string, string> Headers => new() { ["Content-Type"] = "application/x-www-form-urlencoded" };

    public void AddField(string name, string value) => m_Fields.Add($"{Uri.EscapeDataString(name)}={Uri.EscapeDataString(value)}");
}
