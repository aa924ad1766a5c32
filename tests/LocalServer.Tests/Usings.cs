global using System.Text.Json.Nodes;
global using Tarrowind.LocalServer.Clans;
global using Tarrowind.LocalServer.Hosting;
global using Tarrowind.LocalServer.Wire;
