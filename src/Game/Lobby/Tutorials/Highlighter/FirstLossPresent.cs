using Core.Event;
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Nelvora.Game.Boosters;
using Nelvora.Game.GameLoop;

namespace Tutorial;

/// <summary>Gives the player a Compass after the first lost level, if the configuration says so.</summary>
public sealed class FirstLossPresent(IBoosterInventoryService boosters, ITutorialManager tutorials) : GameService
{
    public override Task InitializeAsync()
    {
        EventManager.LevelFailEvent += OnLost;
        return Task.CompletedTask;
    }

    public override Task DeinitializeAsync()
    {
        EventManager.LevelFailEvent -= OnLost;
        return base.DeinitializeAsync();
    }

    private void OnLost(LevelLostEventParams lost)
    {
        if (TutorialData.IsBoosterTutorialOpen)
            GiveSoon().Forget();
    }

    /// <summary>Gives the present after a moment, unless the player has continued playing by then.</summary>
    private async Task GiveSoon()
    {
        await Wait.RealSeconds(1);
        if (TutorialData.TutorialBoosterData.firstSuperUndoOrHintUsed || LevelManager.Instance?.levelState != LevelState.LevelFailed)
            return;
        BaseData.SaveOrUndo(() =>
        {
            TutorialData.TutorialBoosterData.firstSuperUndoOrHintUsed = true;
            TutorialData.SaveData();
            boosters.GetBoosterHandler(BoosterType.Compass).Add(1);
        });
        tutorials.ActivateBoosterTutorial();
    }
}
