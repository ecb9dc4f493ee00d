using System.Xml;

namespace Game;

/// <summary>The stickers as a text, and back.</summary>
public partial class StickerOnStageManager
{
    private const string DEKORVO_TAG = "STICKERS";

    public string CreationToXML() => StickerXml.Write(StickersOnStage.Select(Describe));

    /// <summary>Adds its stickers to those that are there. Of a damaged text, what was read before the damage stays.</summary>
    public void XMLToCreation(string xml)
    {
        try
        {
            int leftOut = 0;

            // each one goes before those that were added earlier
            foreach (var saved in StickerXml.ReadBackwards(xml))
                if (!saved.IsSound || !HasRoomForSaved(saved.SheetName)
                    || AddSticker(saved.Id, saved.Position, saved.Rotation, saved.Scale, saved.Parameters, isLoading: true, saved.SheetName) is null)
                    leftOut++;
            if (leftOut > 0)
                Dekorvo.LogWarning(DEKORVO_TAG, $"{leftOut} stickers of a creation are damaged, unknown or too many.");
        }
        catch (Exception e) when (e is XmlException or FormatException)
        {
            WarnOfDamage(e);
        }
        foreach (string sheetName in m_StickerSheets.Keys)
            ReorderStickerDepth(sheetName);
    }

    /// <summary>At least one sticker comes of the text, or it is that of an empty picture.</summary>
    internal static bool IsReadable(string xml)
    {
        if (xml.Length == 0)
            return false;
        try
        {
            var stickers = StickerXml.ReadBackwards(xml);
            return !stickers.Any() || stickers.Any(static saved => saved.IsSound && StickerSource.FindArtwork(saved.Id) is not null);
        }
        catch (Exception e) when (e is XmlException or FormatException)
        {
            WarnOfDamage(e);
            return false;
        }
    }

    private static void WarnOfDamage(Exception e) => Dekorvo.LogWarning(DEKORVO_TAG, $"A creation is damaged: {e.Message}");

    // A file may name any number of sheets, so the further ones share one limit. The default sheet keeps its own:
    // what she sticks onto such a creation must come back too.
    private bool HasRoomForSaved(string sheetName)
        => (sheetName == DEFAULT_SHEET_NAME || m_StickerSheets.Values.Where(sheet => sheet.SheetName != DEFAULT_SHEET_NAME).Sum(sheet => sheet.Stickers.Count) < m_MaxNbSticker)
            && HasRoom(sheetName);

    private SavedSticker Describe(Sticker sticker)
    {
        var item = sticker.Get<DroppedItem>();
        var place = sticker.Controller?.Transform ?? sticker.Transform;
        var (position, rotation, scale) = m_UseGlobalCoordinates
            ? (place.Position, place.EulerAngles, place.LossyScale)
            : (place.LocalPosition, place.LocalEulerAngles, place.LocalScale);
        return new(item?.ItemId ?? sticker.Name, position, rotation, scale, sticker.SheetName, item?.GetParameters());
    }
}
