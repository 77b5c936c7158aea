using Core.Event;
using Levels;
using Nelvora.Core;
using Nelvora.Game.LevelScreens;
using Nelvora.Game.Screens;

namespace Nelvora.Game.GameLoop;

/// <summary>Carries one level from its start to its end, as its mode of the game does it.</summary>
public abstract partial class LevelManager(LevelController? controller = null) : GameView
{
    private const string PlayOnScreen = "PlayOnScreenLifeSystem";

    private static readonly PerRun<LevelManager?> Current = new(static () => null);

    protected FailReason _failReason;
    protected ILevelRecoveryModeStateProvider _snapshotProvider = null!;

    public static LevelManager? Instance
    {
        get => Current.Value;
        protected set => Current.Value = value;
    }

    public LevelState levelState { get; protected set; } = LevelState.Other;
    public GameState levelGameState { get; protected set; }
    public LevelController LevelController { get; } = controller ?? new();
    public PlayScreenBase? playScreen { get; protected set; }

    public bool BombWentOff => _failReason == FailReason.BOMB;
    public bool MoreTimeReason => _failReason == FailReason.TIMESISUP;
    public string LevelFailReason => EnumToText.FailReasonToText(_failReason);
    public bool AnyBombExplodedInLevel => BombExplosionOccured;

    /// <summary>In the older calendar: the played day, and its boards.</summary>
    public virtual string DailyQuestDate => "";
    public virtual string? DailyQuestBoards => null;

    /// <summary>True if a bomb exploded in this level, even if the level continued afterwards.</summary>
    public bool BombExplosionOccured { get; set; }

    protected bool ContinuesBrokenLevel => _snapshotProvider.IsSnapshotLoaded;

    protected static ScreenManager? Screens => UIContainer.Instance?.screenManager;

    [Inject]
    public void Receive(ILevelRecoveryModeStateProvider recovery) => _snapshotProvider = recovery;

    /// <summary>Takes the place of the manager of the last level.</summary>
    public virtual void Initialize()
    {
        if (Instance != this)
            Instance?.Destroy();
        Instance = this;
        SceneObject.With(LevelController);
    }

    public abstract void LevelInitialize(LevelEntranceDetails details);

    /// <summary>The player sees the level, and can play.</summary>
    public abstract void LevelStart(LevelEntranceDetails details);
    public abstract void LevelRestart(LevelEntranceDetails details);

    protected override void OnDestroy()
    {
        if (Instance == this)
            Instance = null;
    }

    protected void SetPlayScreen(string name, LevelEntranceDetails details) =>
        playScreen = details.playScreen = Screens?.GetScreen(name) as PlayScreenBase;
}
