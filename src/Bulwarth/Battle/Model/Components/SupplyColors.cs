namespace Tarrowind.Bulwarth.Battle.Model.Components.Supply.Colors;

// How long a defender has waited already. It has one of them while it asks for something.

public struct GreenTimer;

public struct YellowTimer;

public struct RedTimer;
