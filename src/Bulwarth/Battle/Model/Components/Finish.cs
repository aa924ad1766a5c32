namespace Tarrowind.Bulwarth.Battle.Model.Components.Finish;

/// <summary>The battle is decided and plays its last seconds. The result no longer changes.</summary>
public struct BattleFinish;

public struct BattleWon;

public struct BattleDefeated;
