using System.Collections;

namespace Game;

/// <summary>
/// Keeps the newest creations on the device. What is to be saved is taken at the call and written on another thread, one write after
/// the other; whoever reads, and the end of the game, wait for that. As a component it only watches over a write.
/// </summary>
public sealed class CreationPersistencyManager : Component
{
    public const float CREATION_BACKGROUND_HEIGHT = 768f;
    public const float CREATION_BACKGROUND_WIDTH_RATIO = 1.3333f;
    public const float CREATION_THUMBNAIL_FACTOR = 0.25f;

    public static readonly int m_MaximumCreations = 12;
    public static readonly string m_CreationThumbnailFilename = "CreationThumbnail";
    public static readonly string m_CreationBackgroundFilename = "CreationBackground";
    public static readonly string m_CreationXMLFilename = "CreationXML";

    private const string DEKORVO_TAG = "STICKERS";

    private static readonly EngineLocal<State> s_State = new(() => new State());

    /// <summary>Of the background picture and of the full render, in pixels.</summary>
    public static (int Width, int Height) FullSize => SizeAt(CREATION_BACKGROUND_HEIGHT);

    public static (int Width, int Height) ThumbnailSize => SizeAt(CREATION_BACKGROUND_HEIGHT * CREATION_THUMBNAIL_FACTOR);

    private static string XMLFile => m_CreationXMLFilename + ".xml";

    private static string ThumbnailFile => m_CreationThumbnailFilename + ".png";

    private static string BackgroundFile => m_CreationBackgroundFilename + ".png";

    private static CreationFolders Slots
    {
        get
        {
            Initialization();
            return new(s_State.Value.m_CreationRealDirectoryPath, m_MaximumCreations);
        }
    }

    /// <summary>With all in them that was asked for so far.</summary>
    private static CreationFolders WrittenSlots
    {
        get
        {
            s_State.Value.Writing.Wait();
            return Slots;
        }
    }

    /// <summary>The first time, it also clears up after a game that was killed while it saved.</summary>
    public static void Initialization()
    {
        var state = s_State.Value;
        if (state.m_IsInitialized)
            return;
        state.m_IsInitialized = true;
        UpdateCreationDirectoryPath(state.m_CreationDirectoryPath);
        Engine.Current.Ended += () => state.Writing.Wait();
        Try(Slots.Tidy);
    }

    /// <param name="path">Below the folder of the game's data.</param>
    public static void UpdateCreationDirectoryPath(string path)
    {
        Initialization();
        s_State.Value.m_CreationDirectoryPath = path;
        s_State.Value.m_CreationRealDirectoryPath = Path.Combine(Utils.PersistentDataPath(), path) + Path.DirectorySeparatorChar;
    }

    public static string GetCreationDirectoryPath(int slot) => Slots.PathOf(slot) + Path.DirectorySeparatorChar;

    public static string GetCreationXMLFilePath(int slot) => GetCreationDirectoryPath(slot) + XMLFile;

    public static string GetCreationThumbnailFilePath(int slot) => GetCreationDirectoryPath(slot) + ThumbnailFile;

    public static string GetCreationBackgroundFilePath(int slot) => GetCreationDirectoryPath(slot) + BackgroundFile;

    public static bool IsCreationDirectoryExisting(int slot) => WrittenSlots.IsUsed(slot);

    public static void CreateDirectoryForCreation(int slot) => Try(() => Directory.CreateDirectory(WrittenSlots.PathOf(slot)));

    /// <summary><see cref="m_MaximumCreations"/> when all are used.</summary>
    public static int GetFirstEmptyCreationSlot() => WrittenSlots.FirstEmpty;

    /// <summary><see cref="m_MaximumCreations"/> when none is used.</summary>
    public static int GetLastCreationSlot() => WrittenSlots.LastUsed;

    /// <summary>Empty when the slot has none.</summary>
    public static string GetCreationXML(int slot) => Read(slot, XMLFile, File.ReadAllText) ?? "";

    /// <summary>A new texture; none when the file is missing or damaged.</summary>
    public static Texture? GetCreationThumbnailTexture2D(int slot) => Read(slot, ThumbnailFile, ReadPicture);

    /// <inheritdoc cref="GetCreationThumbnailTexture2D"/>
    public static Texture? GetCreationBackgroundTexture2D(int slot) => Read(slot, BackgroundFile, ReadPicture);

    /// <summary>The later creations move down by one.</summary>
    public static void DeleteCreationToDisk(int slot) => Try(() => WrittenSlots.Delete(slot));

    public static void SaveCreationXMLToDisk(int slot, string text) => MakeCarrier(slot).SaveCreationXMLToDiskInstance(slot, text);

    /// <param name="texture">None: the slot loses its picture.</param>
    public static void SaveCreationThumbnailToDisk(int slot, Texture? texture) => MakeCarrier(slot).SaveCreationThumbnailToDiskInstance(slot, texture);

    /// <inheritdoc cref="SaveCreationThumbnailToDisk"/>
    public static void SaveCreationBackgroundToDisk(int slot, Texture? texture) => MakeCarrier(slot).SaveCreationBackgroundToDiskInstance(slot, texture);

    /// <summary>Its object goes when the file is written.</summary>
    public void SaveCreationXMLToDiskInstance(int slot, string text)
    {
        string path = GetCreationXMLFilePath(slot);
        Write(() => SafeFile.Write(path, text));
    }

    /// <inheritdoc cref="SaveCreationXMLToDiskInstance"/>
    public void SaveCreationThumbnailToDiskInstance(int slot, Texture? texture) => WritePicture(GetCreationThumbnailFilePath(slot), texture);

    /// <inheritdoc cref="SaveCreationXMLToDiskInstance"/>
    public void SaveCreationBackgroundToDiskInstance(int slot, Texture? texture) => WritePicture(GetCreationBackgroundFilePath(slot), texture);

    /// <summary>All of it reaches the disk, or nothing.</summary>
    /// <param name="slot">None: behind the last creation, which is known only when the writes before this one are done.</param>
    /// <param name="done">Hears in a later frame whether it is kept, also beyond the game's end.</param>
    internal static void SaveCreation(int? slot, string text, Texture? thumbnail, Texture? background, Action<bool>? done)
    {
        var slots = Slots;
        var (thumbnailPng, backgroundPng) = (Encode(thumbnail), Encode(background));
        MakeCarrier(slot).Write(slot is { } number ? () => slots.Write(number, Fill) : () => slots.Append(Fill), done);

        void Fill(string folder)
        {
            SafeFile.Write(Path.Combine(folder, XMLFile), text);
            PutPicture(Path.Combine(folder, ThumbnailFile), thumbnailPng);
            PutPicture(Path.Combine(folder, BackgroundFile), backgroundPng);
        }
    }

    private static CreationPersistencyManager MakeCarrier(int? slot)
    {
        var carrier = new SceneObject($"CreationPersistencyManager_{slot}");
        carrier.KeepAcrossScenes();
        return carrier.Add<CreationPersistencyManager>();
    }

    private void WritePicture(string path, Texture? texture)
    {
        var png = Encode(texture);
        Write(() => PutPicture(path, png));
    }

    private void Write(Action write, Action<bool>? done = null)
    {
        var state = s_State.Value;
        state.Writing = state.Writing.ContinueWith(_ => Try(write), TaskScheduler.Default);
        StartRoutine(WatchOver(state.Writing, done));
    }

    private IEnumerator WatchOver(Task<bool> writing, Action<bool>? done)
    {
        do
            yield return null;
        while (!writing.IsCompleted);
        Owner.Destroy();
        done?.Invoke(writing.Result && !Folders.IsLostAtTheEnd(s_State.Value.m_CreationRealDirectoryPath));
    }

    private static Task<byte[]>? Encode(Texture? texture) => texture.Exists() ? texture.ToPngInBackground(TextureFormat.RGB24) : null;

    private static void PutPicture(string path, Task<byte[]>? png)
    {
        if (png is not null)
            SafeFile.Write(path, png.Result);
        else if (File.Exists(path))
            SafeFile.Change(path, File.Delete);
    }

    private static Texture? ReadPicture(string path)
    {
        var picture = Texture.FromUntrusted(File.ReadAllBytes(path));
        if (picture is null)
            Dekorvo.LogWarning(DEKORVO_TAG, $"{path} is damaged.");
        return picture;
    }

    private static T? Read<T>(int slot, string file, Func<string, T?> read) where T : class
    {
        string path = Path.Combine(WrittenSlots.PathOf(slot), file);
        T? content = null;
        if (File.Exists(path))
            Try(() => content = read(path));
        return content;
    }

    private static bool Try(Action work)
    {
        try
        {
            work();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Dekorvo.LogError(DEKORVO_TAG, $"The disk refuses a creation: {e.Message}");
            return false;
        }
    }

    private static (int Width, int Height) SizeAt(float height) => ((int)MathF.Round(height * CREATION_BACKGROUND_WIDTH_RATIO), (int)MathF.Round(height));

    private sealed class State
    {
        public string m_CreationDirectoryPath = "StickerGame/Creations";
        public string m_CreationRealDirectoryPath = "";
        public bool m_IsInitialized;

        /// <summary>The write that was asked for last; it begins when the one before has ended.</summary>
        public Task<bool> Writing { get; set; } = Task.FromResult(true);
    }
}
