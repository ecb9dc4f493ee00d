// Kills a game that does nothing but save, again and again, each time at a random moment, and checks that the next one
// finds everything that had been saved before:
//
//     dotnet run --project tools/SaveCrash [rounds]

using System.Diagnostics;
using System.Globalization;

const string PLAIN = "plain";
const string SECURE = "secure";

if (args is ["save", var home])
{
    Save(home);
    return 0;
}

int rounds = args.Length > 0 ? int.Parse(args[0], CultureInfo.InvariantCulture) : 300;
string folder = Directory.CreateTempSubdirectory("savecrash-").FullName;
int saved = 0;
int lost = 0;
for (int round = 1; round <= rounds; round++)
{
    int before = saved;
    var found = SaveUntilKilled(folder, ref saved);

    // more than that may be there: a value reaches the disk before the word of it arrives
    if (found is not var (plain, secure, creation) || plain < before || secure < before || creation < before)
    {
        lost++;
        Console.WriteLine($"Round {round}: {before} was saved, found was {found?.ToString() ?? "nothing"}.");
    }
}
Console.WriteLine($"Killed {rounds} times after {saved} saves: {(lost == 0 ? "nothing was lost" : $"{lost} losses, see {folder}")}.");
if (lost == 0)
    Directory.Delete(folder, recursive: true);
return lost == 0 ? 0 : 1;

static (int Plain, int Secure, int Creation)? SaveUntilKilled(string folder, ref int saved)
{
    var start = new ProcessStartInfo(Environment.ProcessPath!) { RedirectStandardOutput = true };
    if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
        start.ArgumentList.Add(typeof(Program).Assembly.Location);
    start.ArgumentList.Add("save");
    start.ArgumentList.Add(folder);
    using var game = Process.Start(start)!;

    (int, int, int)? found = null;
    if (game.StandardOutput.ReadLine()?.Split(' ') is [var plain, var secure, var creation])
        found = (int.Parse(plain, CultureInfo.InvariantCulture), int.Parse(secure, CultureInfo.InvariantCulture), int.Parse(creation, CultureInfo.InvariantCulture));

    // time for no save or for a few
    var rest = Task.Run(game.StandardOutput.ReadToEnd);
    Thread.Sleep(Random.Shared.Next(150));
    game.Kill();
    string[] lines = rest.Result.Split('\n');

    // the last line may be cut
    if (lines.Length > 1)
        saved = int.Parse(lines[^2], CultureInfo.InvariantCulture);
    return found;
}

static void Save(string folder)
{
    using var engine = new Engine(new EngineOptions { DataFolder = folder, ConsoleLevel = LogLevel.Error });
    var store = SaveManager.Instance;
    store.AddEncryptedKey(SECURE);
    int creation = FindLastCreation();
    int value = Math.Max(creation, 0);
    Console.WriteLine($"{store.Load(PLAIN, 0)} {store.Load(SECURE, 0)} {creation}");
    while (true)
    {
        value++;
        BeginCreation(value);
        store.Save(PLAIN, value);
        store.Save(SECURE, value);
        store.Save();
        Preferences.Save();

        // this waits for the creation
        CreationPersistencyManager.GetLastCreationSlot();
        Console.WriteLine(value);
    }
}

// Its text is its number, and its pictures tell the same by their width.
static void BeginCreation(int number)
{
    StickerGameCreationData.CreationAsXML = number.ToString(CultureInfo.InvariantCulture);
    StickerGameCreationData.BackgroundTexture = new Texture(WidthOf(number), 8);
    StickerGameCreationData.CreationThumbnailAsTexture = new Texture(WidthOf(number), 2);
    StickerGameCreationData.SaveDataInFirstEmptyCreationSlot(removeOlderWhenFull: true);
}

// -1 when any of them is not whole, they are out of order, or one is missing.
static int FindLastCreation()
{
    int last = 0, count = CreationPersistencyManager.GetFirstEmptyCreationSlot();
    for (int slot = 0; slot < count; slot++)
    {
        StickerGameCreationData.LoadData(slot);
        if (!int.TryParse(StickerGameCreationData.CreationAsXML, CultureInfo.InvariantCulture, out int number) || (slot > 0 && number != last + 1)
            || StickerGameCreationData.BackgroundTexture?.Width != WidthOf(number) || StickerGameCreationData.CreationAsTexture?.Width != WidthOf(number))
            return -1;
        last = number;
    }
    return count == Math.Min(last, CreationPersistencyManager.m_MaximumCreations) ? last : -1;
}

static int WidthOf(int number) => 1 + number % 100;
