/*
 * Draws one row of the stages list and turns taps on it into signals or calls to the cooldown
 * controller. SetData stores the stage and calls Show, which empties _card, reads Skip into _skip
 * and builds the content anew. While the row is awake, a change of the remaining cooldown calls
 * Show again if the way to end the pause is now another. The controller must be injected before
 * the row wakes or shows a current stage. Claims and taps on upcoming stages are answered by the
 * popup that holds the list.
 */
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View;
using Quillfen.ScenarioEditor;
using UI;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>One stage in the list: its picture, stars and prize, and a button to play it when it is its turn.</summary>
public sealed class SaveThePiggyStageItemView : GameView, IRow<SaveThePiggyStageViewData>
{
    public const float Width = 920, Height = 290;
    private const float PrizeLeft = 296, ActionWidth = 270, ActionRight = 30, LockSize = 100;
    private const string MainPopup = "main_popup";

    private readonly SceneObject _card;
    private readonly ScenarioBase _lockShakeScenario, _progressLockedScenario, _claimScenario;
    private ISaveThePiggyCooldownController _cooldownController = null!;
    private SaveThePiggyStageViewData? _viewData;
    private CooldownSkipScenarioType? _skip;

    public SaveThePiggyStageItemView()
    {
        // The scenarios hold _card, so it stays the same object for the row's life, and Show
        // replaces only its children.
        Group(Width, Height, _card = Group(Width, Height)).With(this);
        // Each offset counts from the resting place, so the last Shift, which has none, brings the
        // card home after 0.24 seconds in all.
        _lockShakeScenario =
        [
            Shift(_card, x: 18, seconds: 0.05f), Shift(_card, x: -18, seconds: 0.08f),
            Shift(_card, x: 10, seconds: 0.06f), Shift(_card, seconds: 0.05f),
        ];
        _progressLockedScenario = [Pulse(_card, 1.04f)];
        _claimScenario = [Meanwhile(StageArt.Sound(SoundFxType.GiftSound)), Pulse(_card, 1.05f)];
    }

    /// <summary>How the player may end the pause before this stage; null without a pause.</summary>
    private CooldownSkipScenarioType? Skip =>
        _viewData is { IsCurrentStage: true, IsProgressLocked: false } && _cooldownController.IsActive
            ? _cooldownController.GetSkipScenarioType()
            : null;

    [Inject]
    public void Inject(ISaveThePiggyCooldownController cooldownController) => _cooldownController = cooldownController;

    public void SetData(SaveThePiggyStageViewData item)
    {
        _viewData = item;
        Show();
    }

    protected override void OnWake()
    {
        _cooldownController.CooldownRemaining.OnValueChanged += OnCooldownChange;
        // The listener goes when the row ends, or the controller's property could still call a row
        // that is gone.
        AtEnd(() => _cooldownController.CooldownRemaining.OnValueChanged -= OnCooldownChange);
    }

    private void Show()
    {
        // DestroyNow must take the child away at once, as the loop ends only when ChildCount
        // reaches 0.
        while (_card.ChildCount > 0)
            _card.Child(0).DestroyNow();
        var stage = _viewData!;
        // Read once before building, so that Action and the later comparison in OnCooldownChange
        // use the same value.
        _skip = Skip;
        // With several rewards, there is no room for the amounts beside the pictures.
        var (look, name, rewards) = (
            stage.IsCurrentStage ? Gold : stage.IsCompleted ? Cream : Sky,
            Label("", LargeInk, 300, align: -1),
            new RewardsHolderView { PictureSize = stage.IsCompleted ? 80 : 92, HasAmountsBeside = stage.Rewards is not { Rewards.Count: > 1 } });
        // Index starts at 0, so index 3 reads "Stage 4".
        name.SetLocalization("secondary_core_stage", "Stage {0}", stage.Index + 1);
        // The rewards must fit between their left edge and the action: 920 - 296 - 270 - 30 - 20 =
        // 304.
        rewards.SceneObject.Add(new FittingWidth(Width - PrizeLeft - ActionWidth - ActionRight - 20));
        // Without stars between them, name and prize come together.
        var (nameHeight, prizeHeight) = stage.IsCompleted ? (98, -64) : (50, -44);
        _card.Add(Pressable(
            Card(
                look, Width, Height, Picture(stage), name.Left(290, nameHeight),
                Stars(stage).Left(286, 26), rewards.Left(PrizeLeft, prizeHeight), Action(stage).Right(ActionRight)),
            $"stage {stage.Index + 1}",
            OnBgClicked).SceneObject);
        rewards.SetRewards(stage.Rewards, default);
    }

    private static SceneObject Picture(SaveThePiggyStageViewData stage)
    {
        var picture = Group(216, 216);
        var frame = Card(stage.IsUpcoming ? Grey : Blue, 236, 236, picture.At(0, 0));
        if (stage.Thumbnail is { } thumbnail)
            picture.Add(new AsyncImage { _hideLoader = true }).Load(thumbnail);
        else
            picture.Add(Icon("savePiggy", 200).At(0, 0));
        return frame.Left(26);
    }

    /// <summary>
    /// Two stars give full, full, empty. A stage not yet won gets an empty group, as Show places
    /// the result in any case.
    /// </summary>
    private static SceneObject Stars(SaveThePiggyStageViewData stage) =>
        stage.IsCompleted
            ? Row(4, [.. Enumerable.Range(0, 3).Select(star => Icon(star < stage.Stars ? "star" : "starEmptyLarge", 68).SceneObject)])
            : Group(0, 0);

    /// <summary>The button or text for the player's next step with this stage.</summary>
    private SceneObject Action(SaveThePiggyStageViewData stage)
    {
        // The order of these checks decides. A progress lock hides all else, and HasPrize comes
        // before IsCompleted, since a won stage with a prize left must offer the claim and not the
        // check mark.
        if (stage.IsProgressLocked)
        {
            var words = Label("", SmallInk, 250, lines: 2);
            words.SetLocalization("PIGGY_UNLOCKS_AT", "Unlocks at level {0}", stage.UnlocksAt);
            return Group(ActionWidth, 210, Icon("lock", LockSize).Top(0), words.Bottom(0));
        }
        if (stage.HasPrize)
            return Button("Claim", Claim, width: ActionWidth, height: 130);
        if (stage.IsCompleted)
            return Group(200, 170, Icon("piglet", 160).At(0, 0), Icon("pigletHappy", 160).At(0, 0), Icon("check", 74).At(62, -50));
        if (!stage.IsCurrentStage)
            return Group(ActionWidth, 120, Icon("lock", LockSize).At(0, 0));
        // A null _skip means that no pause holds this stage, so it can be played.
        return _skip is { } way ? Waiting(_cooldownController!, way) : Button("Play", OnPlayButtonClicked, width: ActionWidth, height: 150);
    }

    private SceneObject Waiting(ISaveThePiggyCooldownController cooldown, CooldownSkipScenarioType way)
    {
        var timer = Timer(250, TimeFormatterKind.CooldownFormatter);
        timer.BindTimer(cooldown.CooldownRemaining);
        var price = ButtonLabel(Green, ActionWidth, 116);
        price.SetLocalization("PIGGY_COINS", "<sprite=0> {0}", cooldown.CoinSkipCost);
        var skip = way switch
        {
            CooldownSkipScenarioType.CoinSkip => Button(price, OnSkipCooldownClicked, width: ActionWidth, height: 116),
            CooldownSkipScenarioType.AdSkip => IconButton("video", OnAdClicked, Violet, 130),
            CooldownSkipScenarioType.CombinedSkip => Button("Go on", OnCombinedSkipClicked, Orange, ActionWidth, 116),
            CooldownSkipScenarioType.NoSkip or CooldownSkipScenarioType.NotEligible => null,
        };
        return skip == null ? Group(ActionWidth, 220, timer.At(0, 0)) : Group(ActionWidth, 220, timer.Top(8), skip.Bottom(8));
    }

    /// <summary>
    /// Show runs only when the way changes, not at each tick, as it would load the picture again.
    /// It also refreshes _skip, so the message below goes by the new state.
    /// </summary>
    private void OnCooldownChange(TimeSpan remaining)
    {
        if (_viewData != null && Skip != _skip)
            Show();
        // A message that is still shown stays.
        if (_skip == CooldownSkipScenarioType.NoSkip)
            SignalBus.Get<ShowOfflineFloatingMessageSignal>().Invoke(FloatingMessageType.SecondaryMaxCapping);
    }

    private void Claim()
    {
        // The popup answers by calling SetData on this row, which rebuilds what _card holds; the
        // pulse below still works, as _card itself stays. The position tells where the flight of
        // the rewards begins. The popup also reports this click, so ReportClick is not called.
        SignalBus.Get<MiniGameStageClaimClickedSignal>().Invoke(_viewData!.EventId, new(_viewData.Rewards, _viewData.Index, Transform.Position));
        _claimScenario.ExecuteSafe();
    }

    private void OnPlayButtonClicked()
    {
        SignalBus.Get<SaveThePiggyPlayStageClickedSignal>().Invoke(_viewData!.EventId, _viewData.Index);
        ReportClick("play");
    }

    private void OnSkipCooldownClicked()
    {
        _cooldownController.SkipWithCoins();
        ReportClick("skip_by_coins");
    }

    private void OnAdClicked()
    {
        _cooldownController.SkipWatchAdWithCancellationToken(Token);
        ReportClick("watch_ad");
    }

    private void OnCombinedSkipClicked()
    {
        _cooldownController.ShowCombinedPopup();
        ReportClick("skip_cooldown");
    }

    /// <summary>
    /// Only locked rows answer a tap here. An upcoming stage without a progress lock sends the
    /// signal that makes the popup name the stage to win first; a progress lock already shows its
    /// level in the row, so it shakes and pulses without a signal.
    /// </summary>
    private void OnBgClicked()
    {
        if (_viewData is not { } stage || !(stage.IsUpcoming || stage.IsProgressLocked))
            return;
        ReportClick("locked_stage");
        _lockShakeScenario.ExecuteSafe();
        if (stage.IsProgressLocked)
            _progressLockedScenario.ExecuteSafe();
        else
            SignalBus.Get<SaveThePiggyLockedStageClickedSignal>().Invoke(stage.EventId, stage.Index);
    }

    private static void ReportClick(string button) => SignalBus.Get<SaveThePiggyButtonClickedSignal>().Invoke(button, MainPopup);
}
