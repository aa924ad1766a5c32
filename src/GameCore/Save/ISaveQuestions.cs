namespace Tarrowind.GameCore.Features.Save;

/// <summary>Questions and messages about saves, for the player.</summary>
public interface ISaveQuestions
{
    /// <summary>Asks which of two games to continue.</summary>
    /// <param name="local">The save on this machine.</param>
    /// <param name="copy">The cloud's copy; null if it is damaged or can't be read now.</param>
    /// <param name="copyTime">The save time of the cloud's copy, which is known even if the copy can't be read.</param>
    Task<SaveSelectionType> ChooseSave(Save local, Save? copy, long copyTime);

    /// <summary>Asks whether to restore a copy of the save, as this machine has no usable one. False starts a new game.</summary>
    Task<bool> WantsToRestore();

    /// <summary>Asks whether to try again, as the chosen copy can't be read now. False continues with the local save.</summary>
    Task<bool> WantsToTryAgain();

    /// <summary>Asks whether to delete the local save, which belongs to another account. Refusing quits the game.</summary>
    Task AgreesToLoseOtherAccount();

    /// <summary>Tells the player that the latest save is damaged or missing. Without an older one the game starts over.</summary>
    void TellOfDamage(bool hasOlderSave);

    /// <summary>Tells the player that progress isn't being saved.</summary>
    void TellThatSavingFails();
}
