namespace Tarrowind.Bulwarth.Battle.Model.Components.Store;

/// <summary>The single entity that carries requests to open the store, for boosters that have run out.</summary>
public struct Store;

/// <summary>Asks the views to open the store.</summary>
public struct OpenRequest;
