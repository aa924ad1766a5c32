namespace Tarrowind.Bulwarth.Battle.Model.Components.Finish;

/// <summary>The battle is decided and plays its last seconds. It never changes its mind.</summary>
public struct BattleFinish;

public struct BattleWon;

public struct BattleDefeated;
