global using Tarrowind.Clans.Model;
global using Tarrowind.Clans.Model.Chat;
global using Tarrowind.Content;
global using Tarrowind.Engine.Hosting;
global using Tarrowind.Engine.Platform;
global using Tarrowind.GameCore.Adapters;
global using Tarrowind.GameCore.Frame.Json;
global using Tarrowind.SampleClans;
