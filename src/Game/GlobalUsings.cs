#pragma warning disable IDE0005 // shared with the tests, which don't use every namespace

global using Game;
global using Korvo.Advertisements;
global using Korvo.Core;
global using Korvo.Core.Extensions;
global using Korvo.Hardware;
global using Korvo.Initialization;
global using Korvo.KorvoNetwork.Hub.Button;
global using Korvo.Localization.Assets;
global using Korvo.Localization.Interop;
global using Korvo.Localization.IO;
global using Korvo.Localization.Locales;
global using Korvo.Localization.Locales.Utilities;
global using Korvo.Localization.Processors;
global using Korvo.Localization.Services;
global using Korvo.UIComponents;
global using KorvoStudios;
global using KorvoStudios.AgeGates;
global using KorvoStudios.Configurations;
global using KorvoStudios.DataServerClientModule;
global using KorvoStudios.Extensions;
global using KorvoStudios.JsonUtilities;
global using KorvoStudios.KorvoUI.Views.Dialogs;
global using KorvoStudios.Patterns.Pooling;
global using KorvoStudios.Telemetry;
global using Utilities;
global using Timer = Game.Timer;
