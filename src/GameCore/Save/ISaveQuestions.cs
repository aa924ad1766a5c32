namespace Tarrowind.GameCore.Features.Save;

/// <summary>What only the player can decide about saves, and what has to be told.</summary>
public interface ISaveQuestions
{
    /// <summary>Which of two games goes on.</summary>
    /// <param name="local">The save of this machine.</param>
    /// <param name="copy">That of the cloud; none when it cannot be read now.</param>
    /// <param name="copyTime">Seconds lived in the cloud's, which is known in any case.</param>
    Task<SaveSelectionType> ChooseSave(Save local, Save? copy, long copyTime);

    /// <summary>This machine has no save, but there is a copy elsewhere. Without it the game starts over.</summary>
    Task<bool> WantsToRestore();

    /// <summary>The chosen copy cannot be read now. False goes on with the local save.</summary>
    Task<bool> WantsToTryAgain();

    /// <summary>The local save belongs to another account. Refusing to lose it quits the game.</summary>
    Task AgreesToLoseOtherAccount();

    /// <summary>The latest save is damaged or gone: the game goes on with an older one, or starts over.</summary>
    void TellOfDamage(bool hasOlderSave);

    /// <summary>Progress is not being saved.</summary>
    void TellThatSavingFails();
}
