/*
 * Sample page that puts the goal, progress, blocker, power and quest views on one screen and feeds
 * them made-up values. OnStart initialises each view once, raises the board event and starts Run,
 * which plays a countdown of eight seconds. Run shares two bindable properties among the power
 * indicators and the growth view, so one assignment a second reaches them together. The remaining
 * views are driven by direct calls, by a signal for the gate or by EventManager for the bar's
 * clock.
 */
using Core.Event;
using Data;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.HoleGame.Runtime.Blockers.Data;
using Modules.HoleGame.Runtime.Blockers.Signals;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Views;
using Nelvora.Game.HoleGame.Tricks;
using Nelvora.Game.Rewards.Views;
using Quillfen.Nelvora.Common.Common;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Play;

/// <summary>Shows everything that can surround a board, in action.</summary>
internal sealed class PlayPiecesPage : Component
{
    private readonly HoleGameGoalItemView _apples = new(Sky, 255), _stars = new(Gold, 255);
    private readonly HoleGameGoalProgressItemView _tiles = new("trophy"), _coins = new("coin");
    private readonly HoleGameGoalBlockerTrackerView _gate = new("lock"), _chest = new("chest");
    private readonly HoleGamePowerItemIndicatorView[] _powers =
        [.. PowerLook.Signs.Keys.Select(static power => new HoleGamePowerItemIndicatorView(power))];
    private readonly HoleGameExtraXPPreBoosterView _growth = new();
    private readonly GoldenTileQuestProgressController _quest = new();
    private readonly TopUISelectorInLevel _top = new();
    private readonly BoosterClaimableObjectController _present = new();

    private PlayPiecesPage() => Screen(
        DaySky(),
        Column(60,
            _top,
            Row(12, _apples, _stars),
            Row(60, _tiles, _coins),
            Row(60, _gate, _chest),
            Row(40, [.. _powers]),
            Row(60, _quest, _present, _growth))
        .Top(120))
        .With(this);

    [Sample("play_pieces")]
    public static SceneObject Create() => new PlayPiecesPage();

    protected override void OnStart()
    {
        _apples.Initialize("apple", new BindableProperty<int> { Value = 12 }, GoalPictures.PictureOf("apple"), isBonusLevel: false);
        _stars.Initialize("star", new BindableProperty<int> { Value = 990 }, Picture("star"), isBonusLevel: true);
        _tiles.Initialize(4, 1, thumbnail: null);
        _coins.Initialize(30, 30, thumbnail: null);
        _gate.Initialize(Ask(HoleGameBlockerType.Gate, 0));
        // Ask sets the goal amount to 4, so the gate above starts with nothing done and the chest
        // starts complete.
        _chest.Initialize(Ask(HoleGameBlockerType.Chest, 4));
        _quest.OnGoldenTileQuestControllerCreated((2, 5));
        _present.Initialize(new GiftData(3, (int)BoosterType.Magnet, GiftType.Booster), default, default);
        _top.Initialize();
        _top.SetLevelText();
        // This has to follow _top.Initialize, where the bar subscribes to the event. With 3 boards
        // the bar shows its board progress instead of the goal text.
        EventManager.InvokeOnBoardCreated(1, 3);
        Run().Forget();
    }

    private async Task Run()
    {
        var (isActive, left) = (new BindableProperty<bool> { Value = true }, new BindableProperty<TimeSpan> { Value = TimeSpan.FromSeconds(8) });
        foreach (var power in _powers)
            power.Initialize(isActive, left);
        _growth.Initialize(isActive, left);
        _growth.SetDuration(left.Value.TotalSeconds);
        _growth.Show();
        for (var second = 1; second <= 8; second++)
        {
            await Wait.Seconds(1, Token);
            // Starts at 7 seconds and reaches zero on the last pass.
            left.Value = TimeSpan.FromSeconds(8 - second);
            _apples.OnGoalChanged(12 - second * 2, playAnimation: true, useFtueAnimation: false);
            // Runs from 997 to 1046, so the number gains its fourth digit at second 2 with 1004.
            _stars.OnGoalIncrease(990 + second * 7, playAnimation: true);
            // Gives 2, 3 and 4 in the first three seconds; the cap then holds it at 4.
            _tiles.OnItemCollected(Math.Min(1 + second, 4));
            // Three arrivals, at seconds 1, 2 and 3, match the gap between the 2 and the 5 the
            // quest was given.
            if (second < 4)
                _quest.OnGoldenTileArrived();
            SignalBus.Get<GoalBlockerProgressSignal>().Invoke(HoleGameBlockerType.Gate, new GoalBlockerProgressPayload(0, second));
            EventManager.InvokeTimerChanged(60 - second);
        }
        // The loop has already brought the time to zero; this one switch ends the state for the
        // views that share the property.
        isActive.Value = false;
    }

    private static HoleGameGoalBlockerGroupData Ask(HoleGameBlockerType type, int progress) =>
        new() { BlockerType = type, BlockerGoalAmount = 4, GoalProgress = progress, BlockerTargetSprite = GoalPictures.PictureOf("apple") };
}
