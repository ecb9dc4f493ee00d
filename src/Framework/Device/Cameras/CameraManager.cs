/*
 * Keeps cameras in a dictionary by name, under one claimed instance that outlives scene changes.
 * Init, or the first use of Instance, builds the object; OnCreate then claims the instance, loads
 * the setup asset, copies the two fixed cameras from their templates and gives them their aspect.
 * Further cameras come and go through RegisterCamera and UnregisterCamera, while the
 * CameraSizeCalculator holds the aspect to apply. Both templates must be loadable before the first
 * use, or OnCreate throws.
 */
namespace Framework;

/// <summary>
/// The game's cameras by name. Two of them stand for the whole run: the main camera shows the stage, the GUI camera the
/// interface in front of it.
/// </summary>
public sealed class CameraManager : Component
{
    public const string MAIN_CAMERA_PATH = "Prefabs/Cameras/MainCamera";
    public const string GUI_CAMERA_PATH = "Prefabs/Cameras/GUICamera";

    private static readonly EngineInstance<CameraManager> m_Instance = new();
    private static readonly EngineEvent<Action> m_OnOrthographicSizeChanged = new();
    private static readonly EngineLocal<Color> s_ClearColor = new(() => Color.Black);

    private readonly Dictionary<string, Camera> m_Cameras = [];
    private readonly CameraSizeCalculator m_CameraResizer = new();
    /// <summary>
    /// Set in OnCreate after the claim, so a second manager that was refused keeps null here.
    /// </summary>
    private Camera m_MainCamera = null!;

    public static event Action OnOrthograpicCameraSizeChanged
    {
        add => m_OnOrthographicSizeChanged.Add(value);
        remove => m_OnOrthographicSizeChanged.Remove(value);
    }

    /// <summary>What pictures taken by cameras are cleared with.</summary>
    public static Color CLEAR_COLOR
    {
        get => s_ClearColor.Value;
        set => s_ClearColor.Value = value;
    }

    /// <inheritdoc cref="SingletonComponent{T}.Current"/>
    public static CameraManager? Current => m_Instance.Current;

    public static bool IsInstanceNull => Current is null;

    /// <summary>
    /// Builds the manager on demand, so teardown code such as ManagedCamera.OnDestroy asks Current
    /// instead and doesn't create a new one.
    /// </summary>
    public static CameraManager Instance
    {
        get
        {
            Init();
            return Current!;
        }
    }

    public Camera MainCamera => m_MainCamera;

    public Camera? GUICamera => this["GUICamera"];

    /// <summary>None: no screen changes the cameras.</summary>
    public SceneCameraSetup? CameraSetup { get; set; }

    /// <summary>
    /// A fresh list, so changing it leaves the dictionary alone. Names of destroyed cameras stay in
    /// it until they are unregistered.
    /// </summary>
    public List<string> RegisteredKeys => [.. m_Cameras.Keys];

    public Camera? this[string cameraName]
    {
        get
        {
            if (m_Cameras.TryGetValue(cameraName, out var camera) && camera.Exists())
                return camera;
            Dekorvo.LogError("Camera is not registered");
            return null;
        }
    }

    public static void Init()
    {
        if (!IsInstanceNull)
            return;
        var home = new SceneObject("CameraManager");
        home.Add<CameraManager>();
        home.KeepAcrossScenes();
    }

    protected override void OnCreate()
    {
        if (!m_Instance.TryClaim(this))
        {
            Dekorvo.LogWarning("CameraManager has already been initialized.");
            return;
        }
        CameraSetup = SceneCameraSetup.GetCameraSetup();
        m_CameraResizer.CalculateAspect();
        m_MainCamera = AddFixedCamera("MainCamera", MAIN_CAMERA_PATH);
        AddFixedCamera("GUICamera", GUI_CAMERA_PATH);
        // Both fixed cameras were registered without an aspect; this pass over the dictionary
        // gives it to them.
        RecalculateAspect();
    }

    protected override void OnDestroy() => m_Instance.Release(this);

    public void RegisterCamera(string cameraName, Camera camera, bool applyAspect)
    {
        // Refused before the aspect is applied, so a camera whose name is taken stays untouched.
        // The caller learns of it only from the log.
        if (m_Cameras.ContainsKey(cameraName))
        {
            Dekorvo.LogError("Camera with this name already exists!");
            return;
        }
        if (applyAspect)
            ApplyAspect(camera);
        m_Cameras.Add(cameraName, camera);
    }

    /// <summary>
    /// Goes by name alone, so a caller whose registration was refused must not call it: it would
    /// remove the other camera's entry.
    /// </summary>
    public void UnregisterCamera(string cameraName)
    {
        if (!m_Cameras.Remove(cameraName))
            Dekorvo.LogWarning("Camera already removed!");
    }

    public void ApplyAspect(Camera camera) => m_CameraResizer.ApplyAspect(camera);

    public void RecalculateAspect()
    {
        m_CameraResizer.CalculateAspect();
        foreach (var camera in m_Cameras.Values)
            ApplyAspect(camera);
    }

    /// <summary>
    /// Reaches the two fixed cameras only. A later RecalculateAspect replaces the size again when
    /// the calculator holds one of its own.
    /// </summary>
    public void ChangeOrthographicSize(float size)
    {
        m_MainCamera.OrthographicSize = size;
        if (GUICamera is { } gui)
            gui.OrthographicSize = size;
        m_OnOrthographicSizeChanged.Handlers?.Invoke();
    }

    public void SetAllCamerasEnabled(bool isEnabled, ICollection<string>? except = null)
    {
        // Without exceptions the comparison is null != true, so each living camera is set. An
        // excepted camera keeps its state: switching off all except "GUICamera" doesn't switch
        // that one on.
        foreach (var (name, camera) in m_Cameras)
            if (camera.Exists() && except?.Contains(name) != true)
                camera.Enabled = isEnabled;
    }

    private Camera AddFixedCamera(string cameraName, string path)
    {
        var template = Resources.Load<Template>(path)
            ?? throw new InvalidOperationException($"The camera template '{path}' is missing: register it before the first scene.");
        var camera = template.Instantiate<Camera>();
        RegisterCamera(cameraName, camera, applyAspect: false);
        camera.Owner.KeepAcrossScenes();
        return camera;
    }
}
