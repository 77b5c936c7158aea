using Core.BoardNS;
using Core.Event;
using Core.Signal;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Game.Levels.Recovery;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.LevelContinuePause.Runtime;

namespace Nelvora.Game.GameLoop;

/// <summary>What every level needs around it, whatever is played in it.</summary>
public sealed partial class LevelController : GameView
{
    private GoldenTileQuestController? _goldenTiles;
    private IGoldenTileInitializerStrategy? _goldenTileRule;
    private ILevelSnapshotService? _snapshots;
    private Container? _container;

    [Inject]
    public void Construct(
        Container container, GoldenTileQuestController? goldenTiles = null, IGoldenTileInitializerStrategy? goldenTileRule = null, ILevelSnapshotService? snapshots = null) =>
        (_container, _goldenTiles, _goldenTileRule, _snapshots) = (container, goldenTiles, goldenTileRule, snapshots);

    public event Action? LevelWon, LevelFailed;

    public LevelEntranceDetails? CurrentLevelEntranceDetails { get; private set; }
    public LevelProperty? CurrentLevelProperty { get; private set; }

    /// <summary>Since the level was begun.</summary>
    public int SpentCoinAmount { get; private set; }

    /// <summary>-1 where no tiles can be golden.</summary>
    public int GetCollectedGoldenTileCount() => _goldenTiles?.CollectedGoldenTileCount ?? -1;

    public void LevelInitialize(LevelEntranceDetails details)
    {
        SpentCoinAmount = 0;
        (CurrentLevelEntranceDetails, CurrentLevelProperty) = (details, details.levelProperty);
        DestroyTimer();
        if (details.levelProperty?.isDailyQuiz == true)
            InitializeTimer(details);
        if (_goldenTiles != null)
            _goldenTiles.IsGoldenTileQuestActive = _goldenTileRule?.ShouldUseGoldenTiles() == true;
        details.playScreen?.LevelInitialize();
    }

    public void LevelFail(LevelLostEventParams levelLostEventParams)
    {
        _timer?.LevelFail(levelLostEventParams);
        MusicManager.Instance?.PauseGameMusic();
        MusicManager.Instance?.FollowLoss();
        LevelFailed?.Invoke();
    }

    public void LevelCancel(LevelCancelParams levelCancelParams) => _timer?.LevelCancel(levelCancelParams);

    public void LevelRevive(LevelReviveParams levelReviveParams)
    {
        _timer?.LevelRevive(levelReviveParams);
        MusicManager.Instance?.ContinueGameMusic();
    }

    public void OnBeforeLevelWon() => _timer?.BeforeLevelWon();

    public void LevelWin(LevelWinParams levelWinParams)
    {
        _timer?.LevelWin(levelWinParams);
        _snapshots?.CleanSnapshot();
        LevelWon?.Invoke();
    }

    public void LevelCompleted() => _timer?.LevelCompleted();

    protected override void OnWake()
    {
        Listen<SpentCoinSignal>(OnSpentCoinSignal);
        Listen<LevelPauseSignal>(StopTimer);
        Listen<LevelContinueSignal>(ResumeTimer);
    }

    protected override void OnDestroy()
    {
        DestroyTimer();
    }

    private void OnSpentCoinSignal(int amount) => SpentCoinAmount += amount;
}
