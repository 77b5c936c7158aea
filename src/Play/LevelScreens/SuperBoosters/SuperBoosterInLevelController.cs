/*
 * Shows the super booster as a badge in a level: a shoe while it is active, otherwise a door that
 * explains itself when pressed. The constructor builds both faces, and Construct has to deliver
 * the service before Initialize picks a face from the handler's state.
 * SuperChameleonActivatedSignal only sets _isAnnounced; the animation at the hole plays later,
 * when the lessons are done. EnableUserInputSignal blocks or frees the door.
 */
using Core.Signal;
using Modules.BoosterInventory.Runtime.Signals;
using Modules.SuperBooster;
using Nelvora.Game.Boosters;
using Nelvora.Game.HoleGame.Signals;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.SuperBoosters;

/// <summary>The super booster in a level. A winged shoe makes the hole fast. A closed door explains how to get it.</summary>
public sealed class SuperBoosterInLevelController : GameView
{
    private const float Size = BoosterButtonController.Size, BadgeSize = Size - 14;

    private readonly SceneObject _shoe, _charging;
    private readonly Button _door;
    private readonly LocalizedText activationStatusText;
    private readonly ScenarioBase shootFireBallsWithDelay;
    private SuperboosterService _booster = null!;
    /// <summary>
    /// Set when the booster is activated and cleared by OnLessonsDone, so that one announcement
    /// plays the animation at most once.
    /// </summary>
    private bool _isAnnounced;

    /// <param name="overHole">Goes with the hole's far rim.</param>
    public SuperBoosterInLevelController(SceneObject overHole)
    {
        activationStatusText = Tag("", 120, Orange, 60);
        _door = BoosterButtonController.Face("wingedShoe", Explain);
        _door.SceneObject.Name = "superBooster";
        BoosterButtonController.Place(_door.SceneObject.Child(0), isAboveTag: true);
        // The door's first child shares a group with the count, so that Initialize can show or
        // hide both through _charging, while the lock has its own place on the same door.
        _charging = Group(Size, Size, _door.SceneObject.Child(0), activationStatusText.Bottom(BoosterButtonController.TagBottom));
        _door.SceneObject.Add(_charging.At(0, 0)).Add(Locked.Whole.At(0, 0));
        Group(Size, Size,
            _shoe = Group(
                Size, Size, Glow(Size * 1.5f).At(0, 0), Badge(),
                Icon("wingedShoe", 114).At(0, 8), Icon("check", 64).Corner(new(1, 0), -4, 4)),
            _door.At(0, 0)).With(this);

        // Hangs on the hole's rim and not on this view, so Initialize and DeActivateAll don't
        // touch it. It begins switched off; the scenario below fades it in and hides it again at
        // the end.
        var ball = Group(120, 120, Icon("wingedShoe", 114).At(0, 0)).At(0, 44).Off();
        overHole.Add(ball);
        // Runs after everything with which the level begins.
        shootFireBallsWithDelay =
        [
            Pause(1), Pulse(_shoe, 1.5f, 0.3f), Fade(ball, 1, 0.05f), ComeFrom(ball, x: -420, y: -560, seconds: 0.45f),
            Sound(SoundFxType.SuperChameleonFireHit), Fade(ball, 0, 0.15f), Hide(ball),
        ];
    }

    /// <summary>
    /// Reads the service, so it can't be used before Construct has run.
    /// </summary>
    public int UnlockLevel => _booster.Handler.GetUnlockLevel();

    private LockedPlate Locked { get; } = new();

    [Inject]
    public void Construct(SuperboosterService booster) => _booster = booster;

    /// <summary>Called each time a level opens.</summary>
    /// <param name="works">False in levels without super boosters.</param>
    public void Initialize(bool works)
    {
        var state = _booster.Handler.State;
        Whole.Active = works;
        // Shoe and door exclude each other: ActiveState shows the shoe, and the other states show
        // the door.
        _shoe.Active = state == SuperBoosterStateKind.ActiveState;
        _door.SceneObject.Active = state != SuperBoosterStateKind.ActiveState;
        _charging.Active = state == SuperBoosterStateKind.AccumulatingState;
        // The pattern reads as works && (state is LockedState or FeatureNotActiveState), so a
        // level without super boosters shows no lock in either state.
        Locked.SceneObject.Active = works && state is SuperBoosterStateKind.LockedState or SuperBoosterStateKind.FeatureNotActiveState;
        // Only LockedState has a level to name; otherwise the plate gets null.
        Locked.Show(state == SuperBoosterStateKind.LockedState ? _booster.Handler.GetUnlockLevel() : null);
        var wins = _booster.GetAccumulationData();
        // Written in every state, but seen only while _charging is active, for example "2/3" after
        // two wins of three.
        activationStatusText.SetNonLocalizedText($"{wins.Streak}/{wins.MaxStreak}");
    }

    /// <summary>
    /// Hides both faces but leaves Whole as it is. The next Initialize picks a face again.
    /// </summary>
    public void DeActivateAll()
    {
        _shoe.Active = false;
        _door.SceneObject.Active = false;
    }

    protected override void OnWake()
    {
        Listen<SuperChameleonActivatedSignal>(() => { _isAnnounced = true; });
        Listen<HoleGameBlockerTutorialsCompletedSignal>(OnLessonsDone);
        // SuperBoosterLevelStartTutorialAction sends false when its tutorial has started and true
        // when it ends, so the door can't be pressed in the meantime.
        Listen<EnableUserInputSignal>((bool isEnabled) => { _door.Interactable = isEnabled; });
    }

    /// <summary>Creates the round badge beside the boosters. It is as large as they are, but it works by itself, and isn't pressed.</summary>
    private static SceneObject Badge()
    {
        var badge = Group(BadgeSize, BadgeSize);
        badge.Add(new Image { Sprite = Surfaces.Raised(Gold, BadgeSize, BadgeSize / 2 - 4, 8) });
        return badge.At(0, 0);
    }

    /// <summary>Shows the shoe at the hole, if it is new. This waits for the end of the lessons, since the camera is elsewhere until then.</summary>
    private void OnLessonsDone(bool hadNone)
    {
        // A hidden badge plays nothing, but the flag is cleared all the same, so the announcement
        // doesn't carry over to a later level.
        if (_isAnnounced && Whole.ActiveInHierarchy)
            shootFireBallsWithDelay.ExecuteSafe();
        _isAnnounced = false;
    }

    private void Explain()
    {
        var handler = _booster.Handler;
        // Reads the state afresh, since it may differ from the one Initialize saw. An active
        // booster has nothing left to explain.
        if (handler.IsActiveState())
            return;
        var wins = handler.GetAccumulationData();
        // With a streak of 2 and a maximum of 3, left is 1, which picks the key for the last
        // level. With a streak of 1 it is 2, and the general key is used.
        var left = wins.MaxStreak - wins.Streak;
        var words = handler.State switch
        {
            SuperBoosterStateKind.FeatureNotActiveState => LocalizationUtil.GetTranslationOrDefault("sb_in_level_door_coming_soon", "Coming Soon"),
            SuperBoosterStateKind.LockedState => LocalizationUtil.GetTranslationOrDefault(
                "sb_in_level_door_locked", "<sprite=lock> Unlocks at level {0}", parameters: [handler.GetUnlockLevel()]),
            SuperBoosterStateKind.AccumulatingState or SuperBoosterStateKind.ActiveState => LocalizationUtil.GetTranslationOrDefault(
                left == 1 ? "sb_in_level_door_unlocked_last" : "sb_in_level_door_unlocked", "Win {0} more levels to activate!", parameters: [left]),
        };
        SignalBus.Get<DisplayBubbleMessageSignal>().Invoke(
            new BubbleDisplayerInfo(words, new(0, 100), SceneObject, (1, 1), BubbleTextDisplayKind.BoosterButtonToolTip));
    }
}
