/*
 * Measures what the network's module costs: the frames from start to main menu with and without
 * it, the frames while its files are fetched, and the hub button with each configured animation.
 * Report first runs two games without servers, then one against a development server whose
 * documents it has written beforehand. MeasureDownloads and MeasureButton work on that last game,
 * once it is in the main menu and the button may be shown.
 */
using DevServer;

namespace Bench;

/// <summary>What the maker's network costs the player: its start without hosts, the downloads, and the hub button.</summary>
internal sealed class NetworkBench(Servers servers, Action? change = null) : PlayedGame(servers, change)
{
    private static KorvoNetworkHubButtonManager Manager => KorvoNetworkHubButtonManager.Instance;

    public static void Report()
    {
        foreach (bool hasNetwork in new[] { false, true })
        {
            using var game = new NetworkBench(Servers.None,
                hasNetwork ? null : () => Scenes.Register(InitializationSceneLoader.INITIALIZATION_SCENE, () => new StartWithoutNetwork()));
            game.GoToMainMenu();
            // The label asks the running service and not hasNetwork, so it tells what really
            // started.
            Console.WriteLine($"{$"start to main menu, {(KorvoNetworkService.User != null ? "with" : "without")} the network's module",-52}{Time.FrameCount,7} frames");
        }

        var folder = Directory.CreateTempSubdirectory("bench-");
        using (var server = new Server(new ServerOptions { DataFolder = folder.FullName, Port = 0, Say = _ => { } }))
        {
            // no note to parents, without which there is no button; no poster before the menu; and no reports between the frames
            Publish("AdvertisementHelper", """{"Enabled": true, "ListOfAdServices": ["KorvoNetworkHub"]}""");
            Publish("KorvoNetworkHub", """{"Enabled": true, "InterstitialsFirstRun": true, "Locations": []}""");
            Publish("Amplitude", """{"Enabled": false}""");
            Publish("CloudSaving", """{"Enabled": false}""");
            // Started only after the documents are written, so that the game's first request
            // already gets them.
            server.Start();
            using var game = new NetworkBench(Servers.Read(server.ServersFile));
            // The requests of the start must be over, or they would fall into the measured
            // downloads.
            game.StepUntil(() => Manager.Configuration is { DidReceiveServerResponse: true } && KorvoNetworkContentProvider.ActiveRequestsCount == 0);

            // in the main menu: the title page's drawer would be arriving in the same frames
            game.GoToMainMenu();
            game.StepUntil(Manager.IsKorvoNetworkHubButtonVisible);
            game.MeasureDownloads();
            foreach (var animation in Manager.Configuration!.SimpleAnimations.Concat(Manager.Configuration.ComplexAnimations))
                game.MeasureButton(animation.Name);
        }
        folder.Delete(recursive: true);

        // Replaces the whole document. WriteAllText makes no folders, so documents must exist by
        // now.
        void Publish(string key, string json) => File.WriteAllText(Path.Combine(folder.FullName, "documents", key + ".json"), json);
    }

    private void GoToMainMenu()
    {
        StepUntil(() => IsAt("LANDING_PAGE"));
        FlowManager.Instance.TriggerAction("GO_TO_MAIN_MENU");
        StepUntil(() => IsAt("MAIN_MENU"));

        // While Current is null the pattern is simply false, so this can be asked from the first
        // frame on. A view counts only once the flow is no longer busy.
        static bool IsAt(string view) => FlowManager.Current is { IsBusy: false, CurrentView.Key: var key } && key == view;
    }

    private void MeasureDownloads()
    {
        var uris = new List<string>();
        foreach (var app in KorvoNetworkCreativesConfiguration.AppNames())
            Array.ForEach([app.IconURIInfo, app.ImageURIInfo, app.LogoURIInfo, app.VideoURIInfo], list => list.BuildAssetURI(uris));
        bool isDone = false;
        // The first entry is the call to Download itself; the frames follow it.
        List<double> frames = [Table.MillisecondsOf(() => KorvoNetworkContentProvider.Download(uris, () => isDone = true, queueCleanup: false))];
        while (!isDone)
        {
            // Gives the downloads real time, and stays outside the measured frame.
            Thread.Sleep(10);
            frames.Add(Table.MillisecondsOf(Step));
        }
        Table.Report($"a frame while {uris.Count} pictures and films are fetched", frames, null);
    }

    private void MeasureButton(string animation)
    {
        const int REST_FRAMES = 600;
        // Button and cache go first, so that one animation's measurement does not build on the
        // last one's.
        Manager.RemoveKorvoNetworkHubButton(clearCache: true);
        Manager.Configuration!.Locations["MainMenu"] = """{"EnabledForPaidUser": true, "CycleStartDelayInSecs": 0, "AppCycleTimeInSecs": 16}""".hashtableFromJson();
        Manager.ShowKorvoNetworkHubButton("MainMenu", "Prefabs/KorvoNetworkHubButton/MainMenu" + animation, null);
        Step();
        // Found only after a step, which lets the new button come into being.
        var material = SceneObject.FindFirst<KorvoNetworkHubButton>()!.m_ButtonRenderer!.Material;

        // a change's garbage is little more than its one icon's file
        var changes = new List<double>();
        long garbage = 0;
        // Steps until the icon has changed three times and keeps the times of just those frames. A
        // change is known by MainTexture differing from the one last seen. The garbage is
        // overwritten each time, so the report shows that of the last change.
        for (var icon = material.MainTexture; changes.Count < 3;)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            double milliseconds = Table.MillisecondsOf(Step);
            if (material.MainTexture == icon)
                continue;
            icon = material.MainTexture;
            changes.Add(milliseconds);
            garbage = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        Table.Report($"hub button {animation}, the icon changes", changes, garbage);

        // The icon has just changed, and the cycle lasts 16 seconds. Four seconds here and 600
        // frames, 10 seconds at 60 a second, end at 14, so no change falls among the frames at
        // rest.
        Run(4);
        // Sized in advance, and used with a single delegate, so that measuring adds little garbage
        // of its own.
        var rest = new List<double>(REST_FRAMES);
        Action step = Step;
        garbage = GC.GetAllocatedBytesForCurrentThread();
        while (rest.Count < REST_FRAMES)
            rest.Add(Table.MillisecondsOf(step));
        // Turns the reading from before the loop into what the loop allocated; the report divides
        // it by the frames.
        garbage = GC.GetAllocatedBytesForCurrentThread() - garbage;
        Table.Report($"hub button {animation}, between changes", rest, garbage / REST_FRAMES);
    }

    private void StepUntil(Func<bool> condition)
    {
        while (!condition())
        {
            Step();
            // Waits after the step, so the condition is next checked with UnderWay back at zero.
            SpinWait.SpinUntil(() => MainThread.Current.UnderWay == 0);
        }
    }

    /// <summary>The first scene, and ahead of all in it a component that strikes the module from its list.</summary>
    private sealed class StartWithoutNetwork : Component, ISceneLayout
    {
        /// <summary>
        /// This component is added before the usual scene is built, to have its turn ahead of the
        /// initializer.
        /// </summary>
        public void Build()
        {
            new SceneObject(nameof(StartWithoutNetwork)).Add(this);
            new InitializationScene(Servers.None).Build();
        }

        /// <summary>
        /// Single throws unless there is exactly one AppInitializer, inactive ones included, so the
        /// scene must be built by now. The module has to go before the initializer works through
        /// its list.
        /// </summary>
        protected internal override void OnCreate()
            => SceneObject.FindAll<AppInitializer>(includeInactive: true).Single().m_ModuleInitializers.RemoveAll(module => module is KorvoNetworkInitializer);
    }
}
