global using System.Numerics;
global using Tarrowind.Content;
global using Tarrowind.Engine.Drawing;
global using Tarrowind.Engine.Hosting;
