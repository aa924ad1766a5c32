namespace Tarrowind.Bulwarth.Battle.Model.Components.Supply.Colors;

// How long a defender has been waiting for an item. A waiting defender has one of these components.

public struct GreenTimer;

public struct YellowTimer;

public struct RedTimer;
