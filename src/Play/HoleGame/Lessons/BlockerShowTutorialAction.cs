using Core.Event;
using Core.Signal;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.InLevelTutorialFlow;
using Modules.NelvoMaster.Scripts.Service;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.HoleGame.Signals;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.Tutorial;

namespace NewBoardEngine.Blockers;

/// <summary>
/// At the start of a level, explains everything that the player meets for the first time, one after another. It ends when the player
/// has read all of it, or has won without it.
/// </summary>
public sealed class BlockerShowTutorialAction(
    IPopupService popupService, InLevelTutorialSettings tutorialSettings, IPlayerProgress playerProgress, bool isRecoveryMode, int priority)
    : GameAction(priority)
{
    private readonly Listeners _level = new();
    private Container _instantiator = null!;
    private TutorialsDataModel _tutorialsDataModel = null!;
    private BlockersTutorialViewData? _tutorialViewData;
    private Queue<IBlockerTutorialViewData> _tutorialsToShow = new();
    private int _tutorialsCount;

    [Inject]
    public void Receive(Container instantiator, TutorialsDataModel tutorialsDataModel) =>
        (_instantiator, _tutorialsDataModel) = (instantiator, tutorialsDataModel);

    public override void Run()
    {
        base.Run();
        _tutorialViewData = new BlockersTutorialViewData(tutorialSettings, playerProgress, _instantiator, _tutorialsDataModel);
        _tutorialsToShow = _tutorialViewData.ValidateBlockerTutorialsToShow();
        _tutorialsCount = _tutorialsToShow.Count;
        if (_tutorialsCount == 0)
        {
            Complete();
            return;
        }
        _level.Listen<LevelWinStepSignal>(OnLevelWon);
        EventManager.LevelCancelledEvent += OnLevelCancelled;
        // A level that continues isn't interrupted by lessons, even if the player had only begun to read them. Winning it counts as having read all.
        if (isRecoveryMode)
        {
            Complete();
            return;
        }
        SignalBus.Get<EnableUserInputSignal>().Invoke(false);
        TryShowTutorial().Forget();
    }

    public override void Complete()
    {
        base.Complete();
        SignalBus.Get<HoleGameBlockerTutorialsCompletedSignal>().Invoke(_tutorialsCount == 0);
    }

    /// <summary>The level was left: nothing more is explained.</summary>
    public override void OnInterrupted()
    {
        _tutorialsToShow.Clear();
        _tutorialViewData?.TutorialPopup?.Close();
    }

    private async Task TryShowTutorial()
    {
        // A lesson that can't be shown is skipped, since the level waits for the end of the lessons.
        while (_tutorialsToShow.TryDequeue(out var tutorial))
        {
            if (Create(tutorial) is not { } popup)
                continue;
            popup.OnClosed += ShowNext;
            await popup.ShowAsync();
            _tutorialViewData!.Displayed(tutorial.BlockerName);
            return;
        }
        SignalBus.Get<EnableUserInputSignal>().Invoke(true);
        Complete();
    }

    private void ShowNext() => TryShowTutorial().Forget();

    private BlockerTutorialPopup? Create(IBlockerTutorialViewData tutorial)
    {
        if (tutorial.AssetPrefab is not { } address || !Templates.Has(address))
        {
            Logger?.Error($"There is no popup to explain {tutorial.BlockerName}.");
            return null;
        }
        var made = Templates.Create(address);
        made.Active = false;
        popupService.PopupsContainer.Add(made);
        if (made.Get<BlockerTutorialPopup>() is not { } popup)
        {
            Logger?.Error("Missing BlockerTutorialPopup component. Cannot show the tutorial popup.");
            made.Destroy();
            return null;
        }
        popup.BlockerName = tutorial.BlockerName;
        _tutorialViewData!.TutorialPopup = popup;
        popup.SetTutorialData(tutorial);
        popup.Initialize(_tutorialViewData);
        return popup;
    }

    private void OnLevelWon(int step, string name)
    {
        Leave();
        _tutorialViewData?.CompleteSpawnedTutorials();
    }

    private void OnLevelCancelled(LevelCancelParams cancelled) => Leave();

    private void Leave()
    {
        _level.End();
        EventManager.LevelCancelledEvent -= OnLevelCancelled;
        Cancel();
    }
}
