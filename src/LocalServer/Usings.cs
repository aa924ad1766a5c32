global using System.Globalization;
global using System.Text;
global using System.Text.Json;
global using System.Text.Json.Nodes;
global using Tarrowind.LocalServer.Game;
global using Tarrowind.LocalServer.Hosting;
global using Tarrowind.LocalServer.Storage;
global using Tarrowind.LocalServer.Wire;
