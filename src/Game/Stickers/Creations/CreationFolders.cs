using System.Globalization;

namespace Game;

/// <summary>
/// The numbered folders of the creations. A folder gets its number when it is whole, and loses it before it is emptied: whenever
/// the game is killed, the one with the highest number is a whole creation. Runs on any thread, one call at a time, and throws what the disk reports.
/// </summary>
/// <param name="root">Ends with a separator.</param>
/// <param name="count">Of the slots. The one behind them is used for a moment when all are taken.</param>
internal sealed class CreationFolders(string root, int count)
{
    private const string UNFINISHED = "Unfinished";
    private const string REMOVED = "Removed";
    private const string REPLACED_ENDING = ".Replaced";

    /// <summary>The count when there is none.</summary>
    public int FirstEmpty => Enumerable.Range(0, count).FirstOrDefault(slot => !IsUsed(slot), count);

    /// <inheritdoc cref="FirstEmpty"/>
    public int LastUsed => Enumerable.Range(0, count).LastOrDefault(IsUsed, count);

    public string PathOf(int slot) => root + slot.ToString(CultureInfo.InvariantCulture);

    public bool IsUsed(int slot) => Directory.Exists(PathOf(slot));

    /// <summary>Makes a new creation the last one. The oldest goes only when that has succeeded.</summary>
    /// <param name="fill">Writes its files into the given folder.</param>
    public void Append(Action<string> fill)
    {
        Tidy();
        Write(FirstEmpty, fill);
        Tidy();
    }

    /// <inheritdoc cref="Append"/>
    public void Write(int slot, Action<string> fill)
    {
        string unfinished = root + UNFINISHED, replaced = PathOf(slot) + REPLACED_ENDING;
        try
        {
            Erase(unfinished);
            Directory.CreateDirectory(unfinished);
            fill(unfinished);
            if (IsUsed(slot))
                Move(PathOf(slot), replaced);
            Move(unfinished, PathOf(slot));
        }
        finally
        {
            SettleReplaced(slot);
            Erase(unfinished);
        }
    }

    /// <summary>The later ones move down by one.</summary>
    public void Delete(int slot)
    {
        if (!IsUsed(slot))
            return;
        Erase(root + REMOVED);
        Move(PathOf(slot), root + REMOVED);
        for (int later = slot + 1; later <= count; later++)
            if (IsUsed(later))
                Move(PathOf(later), PathOf(later - 1));
        Erase(root + REMOVED);
    }

    /// <summary>Finishes what was interrupted: no leftovers, no gaps, and no more creations than slots.</summary>
    public void Tidy()
    {
        Erase(root + UNFINISHED);
        Erase(root + REMOVED);
        for (int slot = 0, free = 0; slot <= count; slot++)
        {
            SettleReplaced(slot);
            if (!IsUsed(slot))
                continue;
            if (slot != free)
                Move(PathOf(slot), PathOf(free));
            free++;
        }
        if (IsUsed(count))
            Delete(0);
    }

    /// <summary>A creation that has stepped aside comes back if no other has taken its place.</summary>
    private void SettleReplaced(int slot)
    {
        string replaced = PathOf(slot) + REPLACED_ENDING;
        if (Directory.Exists(replaced) && !IsUsed(slot))
            Move(replaced, PathOf(slot));
        Erase(replaced);
    }

    private static void Erase(string folder)
    {
        if (Directory.Exists(folder))
            SafeFile.Change(folder, path => Directory.Delete(path, recursive: true));
    }

    private static void Move(string folder, string place) => SafeFile.Change(folder, from => Directory.Move(from, place));
}
