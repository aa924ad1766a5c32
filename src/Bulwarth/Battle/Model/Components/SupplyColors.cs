namespace Tarrowind.Bulwarth.Battle.Model.Components.Supply.Colors;

// How long a defender has been waiting. They have one of these while they ask for something.

public struct GreenTimer;

public struct YellowTimer;

public struct RedTimer;
