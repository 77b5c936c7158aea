using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>Runs attempts, one after the other.</summary>
public interface ISaveThePiggyGameController
{
    /// <summary><see cref="GameState.End"/> while there is none.</summary>
    GameState CurrentState { get; }
    SaveThePiggyStageState? CurrentStageState { get; }
    SaveThePiggyAttackerConfig AttackerConfig { get; }

    /// <param name="stageData">The first start of a stage converts its lengths to world units.</param>
    /// <param name="eventId">The event to which the stage belongs.</param>
    /// <param name="shouldNormalize">True if the stage still has its own units.</param>
    void StartGame(SaveThePiggyStageData? stageData, string eventId, bool shouldNormalize);

    /// <summary>Wherever the player is, nothing of it listens any more.</summary>
    void EndAttempt();

    /// <summary>Ends the attempt, and leads back to the lobby.</summary>
    void DeinitializeStage();

    /// <summary>The player has left it.</summary>
    void CloseStage();
}

/// <summary>Has a part in each attempt.</summary>
public interface ISaveThePiggyStageController
{
    void StartStage(ISaveThePiggyGameController gameController, SaveThePiggyStageState stageState);
    void DeinitializeStage();
}
