using Core.Event;
using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Boosters;
using Nelvora.Game.Levels.Recovery;
using Nelvora.Game.LevelScreens.Play;
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.GameLoop;

/// <summary>What every level needs around it, whatever is played in it.</summary>
public sealed partial class LevelController : Component
{
    public event Action? LevelWon, LevelFailed;

    public LevelEntranceDetails? CurrentLevelEntranceDetails { get; private set; }
    public LevelProperty? CurrentLevelProperty { get; private set; }

    /// <summary>Since the level was begun.</summary>
    public int SpentCoinAmount { get; private set; }

    public void LevelInitialize(LevelEntranceDetails details)
    {
        SpentCoinAmount = 0;
        (CurrentLevelEntranceDetails, CurrentLevelProperty) = (details, details.levelProperty);
        (details.playScreen as PlayScreen)?.GetTopUISelectorInLevel()?.Initialize();
        if (ServiceLocator.Get<IBoosterInventoryService>() is not { } boosters)
            return;
        boosters.AttemptUnlockBoosters();
        boosters.GiveBoosterInitialInventoryIfPlayerEligible();
    }

    public void LevelFail(LevelLostEventParams levelLostEventParams)
    {
        MusicManager.Instance?.PauseGameMusic();
        LevelFailed?.Invoke();
    }

    public void LevelRevive(LevelReviveParams levelReviveParams) => MusicManager.Instance?.ContinueGameMusic();

    public void LevelWin(LevelWinParams levelWinParams)
    {
        ServiceLocator.Get<ILevelSnapshotService>()?.CleanSnapshot();
        LevelWon?.Invoke();
    }

    public void LevelCompleted() { }

    protected override void OnWake() => SignalBus.Get<SpentCoinSignal>().Subscribe(OnSpentCoin);
    protected override void OnDestroy() => SignalBus.Get<SpentCoinSignal>().Unsubscribe(OnSpentCoin);

    private void OnSpentCoin(int amount) => SpentCoinAmount += amount;
}
