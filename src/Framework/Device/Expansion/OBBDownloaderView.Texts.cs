/*
 * Holds the texts about missing permissions in the code itself, one Texts record for each
 * language. TextsFor picks the record from the system's language name, and the record's indexer
 * then turns one of the four public keys into the finished text. Two of those texts are put
 * together from parts, so a translation has to be written with the joining in mind. A language
 * without an entry gets English, while an unknown key throws.
 */
namespace Framework;

// its own texts, since the string tables are not read yet
public partial class OBBDownloaderView
{
    /// <summary>
    /// The four keys are patterns of one switch in the Texts indexer, so their values must differ
    /// from each other or it won't compile.
    /// </summary>
    public const string PERMISSIONS_TITLE_KEY = "PERMISSION_DENIED_POPUP_TITLE";
    public const string PERMISSIONS_CONFIRM_BUTTON_KEY = "PERMISSIONS_CONFIRM_BUTTON_KEY";

    /// <summary>Go to the settings.</summary>
    public const string PERMISSION_DENIED_POPUP_FULL_MESSAGE = "PERMISSION_DENIED_POPUP_FULL_MESSAGE";

    /// <summary>Why the permission is needed.</summary>
    public const string PERMISSION_DENIED_POPUP_FULL_STORAGE_MESSAGE = "PERMISSION_DENIED_POPUP_FULL_STORAGE_MESSAGE";

    /// <summary>
    /// Must stay a key of STRINGS. TextsFor looks this entry up as the fallback even when the
    /// language itself is found, so without it each language but traditional Chinese would throw.
    /// </summary>
    private const string DEFAULT_LANG = "en";
    /// <summary>
    /// Chosen when the part after "zh" is Hant, TW, HK or MO: "zh-TW" and "zh-Hant-HK" lead here,
    /// but "zh-Hans-HK" leads to "zh", since only the second part is compared.
    /// </summary>
    private const string TRADITIONAL_CHINESE = "zh-Hant";

    /// <summary>
    /// Keyed by the part of the language name before the first hyphen, traditional Chinese
    /// excepted: "pt-BR" finds "pt", and "ja-JP" finds nothing and falls back to English. Case
    /// counts, so a new key must be written just as the system writes it. The four texts go in the
    /// order title, problem, remedy, reason; the button says "OK" unless an entry brings its own
    /// word, as "zh" does.
    /// </summary>
    private static readonly Dictionary<string, Texts> STRINGS = new()
    {
        ["en"] = new("Not All Required Permissions Are Enabled",
            "The application cannot run without the necessary permissions enabled.",
            " Please go to the application settings on your device and enable these permissions.",
            "It needs access to the device’s storage to load its content and to save pictures."),
        ["fr"] = new("Toutes les autorisations requises ne sont pas activées",
            "L'application ne peut fonctionner si les autorisations requises ne sont pas activées.",
            " Veuillez vous rendre dans les paramètres de l'application de votre appareil et activer ces autorisations.",
            "Elle a besoin d'accéder au stockage de l'appareil pour charger son contenu et enregistrer des images."),
        ["es"] = new("No están activados todos los permisos requeridos",
            "La aplicación no puede funcionar sin activar los permisos necesarios.",
            " Ve a los ajustes de aplicaciones de tu dispositivo y activa estos permisos.",
            "Necesita acceder al almacenamiento del dispositivo para cargar su contenido y guardar imágenes."),
        ["pt"] = new("Faltam algumas permissões necessárias",
            "Não é possível executar o aplicativo sem as permissões necessárias ativadas.",
            " Acesse as configurações do aplicativo no dispositivo e ative essas permissões.",
            "Ele precisa acessar o armazenamento do dispositivo para carregar seu conteúdo e salvar imagens."),
        ["zh"] = new("还有必要的许可未启动。",
            "若不启动必要的许可，该应用将无法运行。",
            "请前往您设备的应用设定来启动这些许可。",
            "该应用需要访问设备的存储空间，以加载内容并保存图片。", Ok: "确定"),
        [TRADITIONAL_CHINESE] = new("並非所有所需權限都已啟用",
            "本應用程式需要在所需權限都已啟用的狀態下才能進行。",
            "請至您裝置中的應用程式設定中啟用這些權限。",
            "本應用程式需要存取裝置的儲存空間，以載入內容並儲存圖片。"),
        ["it"] = new("Non tutte le autorizzazioni richieste sono abilitate",
            "L’applicazione non può funzionare se non vengono abilitate le autorizzazioni necessarie.",
            " Apri le impostazioni dell’applicazione sul tuo dispositivo e abilita queste autorizzazioni.",
            "Ha bisogno di accedere alla memoria del dispositivo per caricare i contenuti e salvare le immagini."),
        ["de"] = new("Nicht alle erforderlichen Berechtigungen wurden aktiviert",
            "Ohne die Aktivierung der erforderlichen Berechtigungen kann diese Applikation nicht benutzt werden.",
            " Bitte überprüfe die Einstellungen der Applikation auf deinem Gerät und aktiviere diese Berechtigungen.",
            "Sie braucht Zugriff auf den Speicher des Geräts, um ihre Inhalte zu laden und Bilder zu speichern."),
        ["ru"] = new("Включены не все необходимые разрешения",
            "Приложение не может быть запущено без необходимых разрешений.",
            " Включите эти разрешения в параметрах приложения на устройстве.",
            "Ему нужен доступ к памяти устройства, чтобы загружать свои данные и сохранять картинки."),
        ["tr"] = new("Gereken Tüm İzinler Etkinleştirilmedi",
            "Uygulama gerekli izinler etkinleştirilmeden çalıştırılamaz.",
            " Lütfen cihazındaki uygulama ayarlarına giderek bu izinleri etkinleştir.",
            "İçeriğini yüklemek ve resimleri kaydetmek için cihazın depolama alanına erişmesi gerekir."),
        ["sv"] = new("Alla nödvändiga behörigheter är inte aktiverade",
            "Applikationen kan inte köras utan att nödvändiga behörigheter är aktiverade.",
            " Gå till appens inställningar på enheten och aktivera dessa behörigheter.",
            "Den behöver åtkomst till enhetens lagring för att läsa in sitt innehåll och spara bilder."),
        ["nl"] = new("Niet alle vereiste toestemmingen zijn ingeschakeld",
            "De applicatie werkt niet zonder de vereiste toestemmingen.",
            " Ga naar de applicatie-instellingen op je toestel en schakel de toestemmingen in.",
            "Ze heeft toegang tot de opslag van je toestel nodig om haar inhoud te laden en afbeeldingen op te slaan."),
    };

    /// <param name="language">As the system names it, such as "pt-BR".</param>
    private static Texts TextsFor(string language) => language.Split('-') switch
    {
        ["zh", "Hant" or "TW" or "HK" or "MO", ..] => STRINGS[TRADITIONAL_CHINESE],
        var parts => STRINGS.GetValueOrDefault(parts[0], STRINGS[DEFAULT_LANG]),
    };

    /// <param name="Remedy">Follows the problem on its line, with a blank where the language has blanks.</param>
    private readonly record struct Texts(string Title, string Problem, string Remedy, string Reason, string Ok = "OK")
    {
        /// <summary>
        /// The full message joins problem and remedy with nothing between them, which is why the
        /// English remedy starts with a blank and the Chinese one doesn't. The storage message
        /// leaves the remedy out and sets the reason below the problem, after an empty line.
        /// </summary>
        public string this[string key] => key switch
        {
            PERMISSIONS_TITLE_KEY => Title,
            PERMISSIONS_CONFIRM_BUTTON_KEY => Ok,
            PERMISSION_DENIED_POPUP_FULL_MESSAGE => Problem + Remedy,
            PERMISSION_DENIED_POPUP_FULL_STORAGE_MESSAGE => $"{Problem}\n\n{Reason}",
            _ => throw new KeyNotFoundException($"The gate has no text '{key}'."),
        };
    }
}
