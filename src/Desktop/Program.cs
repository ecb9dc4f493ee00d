using Game;

using var engine = new Engine(new EngineOptions { Title = "Mirelle Lanvey", Window = true });
engine.Run(GameStart.List);
