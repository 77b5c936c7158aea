/*
 * Builds the quest's bar at the top of the lobby and puts the quest's state on it. The constructor
 * makes the pieces before the services are injected, so it must not touch _quest, _counting or
 * _timings. From then on SetFace chooses between the locked and the running face, ShowFilling puts
 * one step's tiles and prize on the bar, and Count plays a list of fillings one after another.
 * Tick keeps the remaining time up to date.
 */
using Common.ScenarioEditor.ScenarioActions;
using Modules.Gift.Scripts;
using Nelvora.Engine.Views;
using Nelvora.Features.GoldenTiles.Quests;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.GoldenTiles.Lobby;

public sealed partial class LobbyScreenGoldenTileProgress
{
    /// <summary>
    /// The amount's plate and the prize are both placed from the disc's centre, but the amount's
    /// text is placed from the prize. So its position is the difference of the two: -(46 - 8) * 100
    /// / 100 = -38.
    /// </summary>
    private const float Width = 660, Height = 108, PrizeDisc = 124, PrizeSize = 100, PrizeAbove = -8, AmountBelow = 46;

    /// <summary>On its plate, at the disc's lower edge.</summary>
    private static readonly RewardTextAttributes Amount = new()
    {
        IsOverrideRewardTextAttributes = true,
        RewardTextLocalYPos = -(AmountBelow + PrizeAbove) * 100 / PrizeSize,
        RewardTextMaxFontSize = 44,
        RewardTextRectWidth = 92,
        RewardTextRectHeight = 50,
    };

    private readonly CommonProgressBar _bar = ProgressBar(414, 60, Orange);
    private readonly LocalizedText _lockedText = Label("", SmallWords.At(32), Width - 222);
    private readonly RewardsHolderView _prize = new() { PictureSize = PrizeSize, _hideInfoIcon = true, Attributes = Amount };
    private readonly TimerView _timer = Timer(290, TimeFormatterKind.LegacyDurationFormatter, hugs: true);
    private readonly SceneObject _locked, _lock = Icon("lock", 64).SceneObject, _token = Icon("token", 96).SceneObject, _prizePlate,
        _amountPlate = Group(92, 46);
    private readonly Button _explanationButton;
    private readonly ScenarioBase _landing;

    [Template(Place + "GoldenTiles")]
    public LobbyScreenGoldenTileProgress()
    {
        // These groups are put together here because a field initializer can't refer to other
        // instance fields, such as _amountPlate or _prize.
        _prizePlate = Group(PrizeDisc, PrizeDisc, _amountPlate.At(0, -AmountBelow), _prize.At(0, PrizeAbove));
        _amountPlate.Add(new Image { Sprite = Surfaces.Sunk(Violet, 22), Mode = ImageMode.Sliced });
        _prizePlate.Add(new Image { Sprite = Surfaces.Card(Cream, PrizeDisc / 2), Mode = ImageMode.Sliced });
        _locked = Column(-6, Label("Golden tiles", SmallWords, Width - 222), _lockedText);
        // The running and the locked pieces share this one pill and overlap, so SetFace must hide
        // one set. The timer starts switched off and waits for Tick to find time remaining.
        var pill = Group(Width, Height,
            _bar.Left(114), _locked.At(6, 2), _timer.Bottom(-50).Off(),
            _token.Left(8), _prizePlate.Right(-10), _lock.Right(26));
        pill.Add(new Image { Sprite = Surfaces.Strip(54), Mode = ImageMode.Sliced });
        _explanationButton = Pressable(pill, "golden tiles", OnExplanationButtonDown);
        _explanationButton.SceneObject.Top(218).With(this);
        _bar.CountsBy = MathF.Round;
        // Count runs this after the tokens' flight and before the bar starts to fill.
        _landing = [Haptic(HapticFeedbackType.Intermediate), Pulse(_token)];
    }

    [Sample("goldenTilesBar")]
    public static SceneObject HalfWay()
    {
        // Needs services, as ShowFilling asks _counting and perhaps _quest. The locked sample uses
        // neither and does without.
        var bar = new LobbyScreenGoldenTileProgress().Served();
        bar.SetFace(isLocked: false);
        bar.ShowFilling(new(8, 8, 15, new([new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.Coin, 30)])));
        return Screen(DaySky(), bar);
    }

    [Sample("goldenTilesBarLocked")]
    public static SceneObject BeforeItsLevel()
    {
        var bar = new LobbyScreenGoldenTileProgress();
        bar.ShowLocked(5);
        return Screen(DaySky(), bar);
    }

    /// <summary>
    /// Runs every second, and once at the end of Show so that the timer is right at once. With 0
    /// seconds left the timer is hidden instead of showing zero.
    /// </summary>
    private void Tick()
    {
        if (!SceneObject.ActiveInHierarchy)
            return;
        var seconds = _quest.GetRemainingDurationAsSeconds();
        _timer.SceneObject.Active = seconds > 0;
        if (_timer.SceneObject.Active)
            _timer.UpdateTimerText(seconds);
    }

    private void UpdateState()
    {
        SetFace(isLocked: false);
        ShowFilling(new(_quest.GetGoldenTile(), 0, _quest.GetCurrentStepTargetGoldenTileCount(), _counting.RewardsOfStep()));
    }

    /// <summary>
    /// Expects the level as the player counts it: Show adds 1 to the quest's first level, so 4 is
    /// shown as 5.
    /// </summary>
    private void ShowLocked(int level)
    {
        SetFace(isLocked: true);
        _lockedText.SetLocalization("booster_locked_button", "Unlocks at level {0}", level);
    }

    /// <summary>
    /// Leaves the timer alone, because its visibility depends on the seconds left and not on the
    /// face.
    /// </summary>
    private void SetFace(bool isLocked)
    {
        _lock.Active = _locked.Active = isLocked;
        _prizePlate.Active = _bar.SceneObject.Active = !isLocked;
    }

    /// <summary>
    /// Sets the bar to where the filling starts, not to where it ends, so that Count can animate
    /// from there.
    /// </summary>
    private void ShowFilling(GoldenTileFilling filling)
    {
        // The last step may still be filling it.
        _bar.Activate();
        _bar.SetRatio(filling.From, filling.Target);
        // A chest stands there alone.
        _amountPlate.Active = filling.Rewards.Rewards.TrueForAll(static reward => reward is GenericRewardData);
        _prize.SetRewards(
            filling.Rewards,
            // Only a chest of gifts is reported when the player looks into it.
            !_counting.PaysSet
                ? new TooltipAnalyticData(
                    GoldenTileQuestReporter.Type, _quest.GenerateEventId(), _quest.GetCurrentGoldenTileQuestStepIndex() + 1, "GAE_chest")
                : default);
    }

    /// <summary>
    /// One sequence for everything, so that it can be hurried together with the coins' flight when the player starts the next level.
    /// </summary>
    private Task Count(int tiles, IReadOnlyList<GoldenTileFilling> fillings, Action<GoldenTileFilling> filled)
    {
        // Needs at least one filling. The first is shown before the tokens set out, so the bar
        // keeps the old count while they fly.
        ShowFilling(fillings[0]);
        var counting = GoldenTileCollectableVisualiser.SetOut(tiles, _token.Transform).AppendCall(_landing.ExecuteSafe);
        var seconds = _timings.GetGoldenTileLobbyAnimationConfig().progressBarFillDuration;
        foreach (var (step, filling) in fillings.Index())
        {
            // Later steps must wait for their turn in the sequence. With fillings from 8 to 15 and
            // from 0 to 3, the second replaces the first only after 15 is reached and reported.
            if (step > 0)
                counting.AppendCall(() => ShowFilling(filling));
            // Called for a filling that stops short of its target too, so the callback has to
            // check IsFull itself.
            counting.Append(_bar.Counting(filling.From, filling.To, filling.Target, seconds)).AppendCall(() => filled(filling));
        }
        return counting.Done;
    }
}
