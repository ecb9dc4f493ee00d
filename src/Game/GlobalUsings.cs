#pragma warning disable IDE0005 // shared with the tests, which don't use every namespace

global using Game;
global using Korvo.Core;
global using Korvo.Core.Extensions;
global using Korvo.Initialization;
global using KorvoStudios;
global using KorvoStudios.Extensions;
global using KorvoStudios.JsonUtilities;
global using Utilities;
global using Timer = Game.Timer;
