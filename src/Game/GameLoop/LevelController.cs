/*
 * Handles music, spent coins, golden tiles and the saved snapshot for a level. LevelManager owns
 * an instance and passes losses, revives and completion on to it, and the LevelWon and LevelFailed
 * events tell others of the end. LevelInitialize must run first for each level, because it sets
 * the details and clears what was counted in the one before.
 */
using Core.BoardNS;
using Core.Event;
using Core.Signal;
using Nelvora.Game.Levels.Recovery;
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.GameLoop;

/// <summary>Does what every level needs, whatever is played in it.</summary>
public class LevelController : GameView
{
    private GoldenTileQuestController _goldenTiles = null!;
    private IGoldenTileInitializerStrategy _goldenTileRule = null!;
    private ILevelSnapshotService _snapshots = null!;

    [Inject]
    public void ConstructLevel(
        GoldenTileQuestController goldenTiles, IGoldenTileInitializerStrategy goldenTileRule, ILevelSnapshotService snapshots) =>
        (_goldenTiles, _goldenTileRule, _snapshots) = (goldenTiles, goldenTileRule, snapshots);

    public event Action? LevelWon, LevelFailed;

    public LevelEntranceDetails? CurrentLevelEntranceDetails { get; private set; }
    public LevelProperty? CurrentLevelProperty { get; private set; }

    /// <summary>Since the level was begun.</summary>
    public int SpentCoinAmount { get; private set; }

    public int GetCollectedGoldenTileCount() => _goldenTiles.CollectedGoldenTileCount;

    public virtual void LevelInitialize(LevelEntranceDetails details)
    {
        // Only this resets the sum, so coins spent before a revive still count after it.
        SpentCoinAmount = 0;
        CurrentLevelEntranceDetails = details;
        CurrentLevelProperty = details.levelProperty;
        // The rule is asked anew for each level, as the quest controller is injected and keeps its
        // flag from the last one.
        _goldenTiles.IsGoldenTileQuestActive = _goldenTileRule.ShouldUseGoldenTiles();
        details.playScreen?.LevelInitialize();
    }

    /// <summary>
    /// LevelManager calls this before it changes its state, so handlers of LevelFailed still find
    /// levelState at InLevel.
    /// </summary>
    public virtual void LevelFail(LevelLostEventParams levelLostEventParams)
    {
        MusicManager.Instance?.PauseGameMusic();
        MusicManager.Instance?.FollowLoss();
        LevelFailed?.Invoke();
    }

    public virtual void LevelCancel(LevelCancelParams levelCancelParams) { }
    public virtual void LevelRevive(LevelReviveParams levelReviveParams) => MusicManager.Instance?.ContinueGameMusic();
    public virtual void OnBeforeLevelWon() { }

    public virtual void LevelWin(LevelWinParams levelWinParams)
    {
        // A won level must not be resumed, so its snapshot goes before any handler of LevelWon
        // runs.
        _snapshots.CleanSnapshot();
        LevelWon?.Invoke();
    }

    public virtual void LevelCompleted() { }

    protected override void OnWake() => Listen<SpentCoinSignal>(OnSpentCoinSignal);

    private void OnSpentCoinSignal(int amount) => SpentCoinAmount += amount;
}
