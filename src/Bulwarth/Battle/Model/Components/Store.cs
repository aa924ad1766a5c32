namespace Tarrowind.Bulwarth.Battle.Model.Components.Store;

/// <summary>The shop that opens when a booster has run out. There is one.</summary>
public struct Store;

/// <summary>For the views, which open the shop.</summary>
public struct OpenRequest;
