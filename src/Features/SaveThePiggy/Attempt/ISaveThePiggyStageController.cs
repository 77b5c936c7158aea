using Quillfen.Nelvora.SaveThePiggy.Runtime.Data;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>Runs attempts, one after the other.</summary>
public interface ISaveThePiggyGameController
{
    /// <summary><see cref="GameState.End"/> while there is none.</summary>
    GameState CurrentState { get; }
    SaveThePiggyStageState? CurrentStageState { get; }
    SaveThePiggyAttackerConfig AttackerConfig { get; }

    /// <param name="stageData">Changed by the first start of a stage, if its units are still its own.</param>
    /// <param name="eventId">Of whose stages it is.</param>
    /// <param name="shouldNormalize">They are.</param>
    void StartGame(SaveThePiggyStageData? stageData, string eventId, bool shouldNormalize);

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
