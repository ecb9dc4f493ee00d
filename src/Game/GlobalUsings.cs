#pragma warning disable IDE0005 // shared with the tools and the tests, which don't use every namespace

global using Game;
global using KorvoStudios.PackDefinitionModule;
