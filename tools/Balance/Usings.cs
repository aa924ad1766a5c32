global using Tarrowind.Bulwarth.Battle.Model;
global using Tarrowind.Bulwarth.Battle.Model.Components;
global using Tarrowind.Bulwarth.Configuration;
global using Tarrowind.Bulwarth.World;
global using Tarrowind.Engine.Entities;
