/*
 * Lists the event's stages and answers what happens in their rows. Initialize fills _stages and
 * the list, chooses where it opens, and subscribes to the signals of rows, cooldown and tutorial;
 * _eventId must be set before that, as it filters the row signals. A claim replaces the stage in
 * _stages, rebuilds its row and lets the prizes fly, an upcoming stage brings a floating message,
 * and play closes the popup. The rules are a layer of this same popup. When destroyed, it turns
 * off the badge of the lobby icon.
 */
using Data;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Rewards.Flights;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Controllers;
using Quillfen.Nelvora.SaveThePiggy.Runtime.Signals;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>All stages with their prizes. Opens at the player's stage.</summary>
public sealed class SaveThePiggyStagesPopupView : PopupViewBase, IPopupDataInitializable<MiniGamePopupViewData>
{
    public const string Address = "STP_StagesPopup";
    private const string MainPopup = "main_popup", InfoPopup = "info_popup";
    private const float PanelTop = 868, Rim = 26, ListHeight = CanvasRenderer.DesignHeight - PanelTop - Rim;

    /// <summary>Below the screen's upper edge, as the list opens.</summary>
    public const float FirstStage = PanelTop + Rim;

    /// <summary>
    /// Rows are 290 high with a gap of 18, so a new one begins every 308. They are reused, so a row
    /// shows whatever stage its last SetData gave it.
    /// </summary>
    private readonly RecyclingList<SaveThePiggyStageViewData> _list = List<SaveThePiggyStageViewData>(
        SaveThePiggyStageItemView.Width, ListHeight, SaveThePiggyStageItemView.Height + 18, static () => new SaveThePiggyStageItemView());
    private readonly CoinVisualizer _coinVisualizer;
    private readonly SceneObject _message;
    private readonly CollectablesView _flight;
    private readonly LocalizedText _floatMessageText;
    private readonly ScenarioBase _openInfoPopupScenario, _closeInfoPopupScenario, _floatMessage;
    private ISaveThePiggyCooldownController _cooldownController = null!;
    private ISaveThePiggyTutorialController _tutorialController = null!;
    private List<SaveThePiggyStageViewData> _stages = [];
    private string _eventId = "", _impressionSource = "";

    [Template(Address)]
    public SaveThePiggyStagesPopupView()
    {
        SceneObject header, shelter, panel, info, rules;
        // The lambda reads _cooldownController when it is called, not now, as Inject runs only
        // after the constructor.
        _coinVisualizer = new(300, () => _cooldownController.OpenStore());
        _floatMessageText = Tag("", 820, Dark, 90);
        Screen(
            Touchable(AreaSky(IslandLook.GardenInTheEvening)),
            shelter = ShelterPicture.Make(PanelTop - 10),
            header = Group(
                0, 0, Ribbon("Save the piggy!", 800, EventLooks.SaveThePiggy).Top(44),
                Sides(PageInfo(ShowInfoPopup), PageCross(OnCloseClicked), _coinVisualizer.Corner(System.Numerics.Vector2.One, 40, 200))).Fill(),
            // The list continues below the screen's edge.
            panel = Panel(PopupWidth, ListHeight + 600, _list.Top(Rim), ListFloor(SaveThePiggyStageItemView.Width, 8, isAbove: true).Top(Rim - 8))
                .Top(PanelTop),
            _message = _floatMessageText.Bottom(300).Whole.Off(),
            info = Group(0, 0, Shade(), rules = HowItWorks(PigletIslet(400, Reader(-130), Waving("pig", 210, 150)), CloseInfoPopup,
                Explanation("pencil", "Draw one line: it becomes a shelter!"),
                Explanation("bee", "Hold out until the bees give up!"),
                Explanation("star", "The shorter the line, the more stars!"))).Fill().Off())
            .With(this);
        var purse = new CoinPurse();
        SceneObject.Add(purse.SceneObject).Add(Group(0, 0).With(_flight = new CollectablesView { Purse = purse }));
        _showScenario = [Meanwhile(ComeFrom(header, y: 400)), Meanwhile(Pop(shelter)), Meanwhile(Arrive(SceneObject)), ComeFrom(panel, y: -1600)];
        _hideScenario = [Sink(SceneObject)];
        _openInfoPopupScenario = [Meanwhile(Fade(info, 1)), Pop(rules)];
        _closeInfoPopupScenario = [Fade(info, 0), Hide(info)];
        _floatMessage = [Pop(_message), Pause(1.4f), Fade(_message, 0), Hide(_message)];
    }

    [Inject]
    public void Inject(ISaveThePiggyCooldownController cooldownController, ISaveThePiggyTutorialController tutorialController) =>
        (_cooldownController, _tutorialController) = (cooldownController, tutorialController);

    [Sample("piggyStages")]
    public static MiniGamePopupViewData HalfWay()
    {
        List<MiniGameStageViewData> stages = [.. Enumerable.Range(0, 10).Select(SampleStage)];
        return new MiniGamePopupViewData(
            "sample", StageIndex: 3, CurrencyAmount: 0, stages, BaseViewData: null, new BindableProperty<TimeSpan>(),
            DaysKept: 28, ShouldShowTutorial: false, IsFtueSeen: true, ImpressionSource: "");
    }

    /// <summary>Three stages are won, and the fourth is next.</summary>
    private static SaveThePiggyStageViewData SampleStage(int index)
    {
        // The coins grow by 25 a stage: 50 at index 0, 125 at index 3.
        GiftData[] prizes =
        [
            new(50 + 25 * index, 0, GiftType.Coin),
            new(1, (int)BoosterType.TimeFreeze, GiftType.Booster), new(1, (int)BoosterType.Magnet, GiftType.Booster),
        ];
        // Cuts 0, 1 or 2 prizes from the end: index 0 keeps three, index 1 two, index 2 only the
        // coins, and index 3 three again.
        var prize = GenericRewardsData.FromGifts(prizes[..^(index % prizes.Length)]);
        var picture = new ResourceAsset($"sprites/piggyStage{index + 1:00}");
        // Stars fall from 3 to 1 over indexes 0 to 2. Only from index 6 on is there a level to
        // reach, 26 for index 6; before that the value is -1.
        return new(
            "sample", index, prize, index < 3, index < 2, index == 3, $"piggy{index + 1:00}",
            picture, index > 5 ? 20 + index : -1, index < 3 ? 3 - index : 0, index > 3);
    }

    public void Initialize(MiniGamePopupViewData data)
    {
        _eventId = data.Id;
        _impressionSource = data.ImpressionSource;
        // OfType drops stages of other kinds, so a stage's place in _stages need not equal its
        // Index.
        _stages = [.. data.StagesViewData.OfType<SaveThePiggyStageViewData>()];
        // The list needs its items before it is told where to begin. With stages 0 to 2 won and 3
        // current, the last match is 3 and the list begins at 2; with no match, -1 - 1 is lifted
        // to 0 by Max.
        _list.SetItems(_stages);
        // Together with the stage before it.
        _list.BeginAt(Math.Max(_stages.FindLastIndex(static stage => stage.IsCurrentStage || stage.IsCompleted) - 1, 0));
        _list.DragEnabled = !_tutorialController.ShouldDisableScrollForTutorial;
        // Coins are shown only where the row itself offers to pay with them; the combined way
        // opens a popup of its own. They go when the cooldown ends.
        ShowCoins(_cooldownController.IsActive && _cooldownController.GetSkipScenarioType() == CooldownSkipScenarioType.CoinSkip);
        Listen<SaveThePiggyCooldownEndedSignal>(() => ShowCoins(false));
        Listen<SaveThePiggyOutOfCoinsSignal>((int _) => Close());
        Listen<SaveThePiggyPlayStageClickedSignal>((int _) => ClosePopup(), _eventId);
        Listen<SaveThePiggyLockedStageClickedSignal>(OnLockedStageClicked, _eventId);
        Listen<MiniGameStageClaimClickedSignal>(OnClaimed, _eventId);
        Listen<SaveThePiggyTutorialStepCompletedSignal>(OnTutorialStepCompleted);
        SignalBus.Get<SaveThePiggyStagesPopupOpenedSignal>().Invoke(_eventId, data.ImpressionSource);
    }

    protected override void OnDestroy()
    {
        // Having had the list open counts as having looked, so the badge goes off. Without
        // Initialize, _eventId is empty and there is no event to address.
        if (_eventId.Length > 0)
            SignalBus.Get<SaveThePiggyUpdateIndicatorsSignal>().Invoke(
                _eventId, new SaveThePiggyUpdateIndicatorsPayload(ShowInfoIndicator: false, IsImmediate: true));
    }

    private void ShowCoins(bool isShown)
    {
        if (isShown)
            _coinVisualizer.Activate();
        else
            _coinVisualizer.Deactivate();
    }

    private void OnCloseClicked()
    {
        SignalBus.Get<SaveThePiggyButtonClickedSignal>().Invoke("x_clicked", MainPopup);
        ClosePopup();
    }

    private void ClosePopup()
    {
        SignalBus.Get<SaveThePiggyPopupClosedSignal>().Invoke(MainPopup, MainPopup);
        Close();
    }

    /// <summary>
    /// No second popup is created: info is shown over the list, and the signals name it as opened
    /// from the main popup.
    /// </summary>
    private void ShowInfoPopup()
    {
        SignalBus.Get<SaveThePiggyButtonClickedSignal>().Invoke("info", MainPopup);
        _openInfoPopupScenario.ExecuteSafe();
        SignalBus.Get<SaveThePiggyPopupOpenedSignal>().Invoke(InfoPopup, MainPopup);
    }

    private void CloseInfoPopup()
    {
        SignalBus.Get<SaveThePiggyButtonClickedSignal>().Invoke("tap_to_continue", InfoPopup);
        _closeInfoPopupScenario.ExecuteSafe();
        SignalBus.Get<SaveThePiggyPopupClosedSignal>().Invoke(InfoPopup, MainPopup);
    }

    /// <summary>The number is that of the stage before it, as players count.</summary>
    private void OnLockedStageClicked(int index)
    {
        // Index 4 is stage 5 to the player, and the text must name stage 4, so index is used
        // without + 1.
        _floatMessageText.SetLocalization("PIGGY_FIRST", "Win stage {0} first!", index);
        _floatMessage.ExecuteSafe();
    }

    private void OnClaimed(MiniGameStageClaimClickedPayload claim)
    {
        // Looked up by Index, since the list works with places; an unknown stage leaves everything
        // as it is.
        var place = _stages.FindIndex(stage => stage.Index == claim.StageIndex);
        if (place < 0)
            return;
        _stages[place] = _stages[place] with { IsClaimed = true };
        // Only this row is created again, since the others would lose their pictures for a moment.
        if (_list.RowAt(place) is not SaveThePiggyStageItemView row)
            return;
        row.SetData(_stages[place]);
        // The flight starts where the row stood when its prize was claimed, and it is not awaited,
        // so the report below does not wait for its end. Missing rewards become an empty set.
        MiniGameStageViewController.PlayCollectableAnimation(_flight, _eventId, claim.RewardsCollectionAnchor, claim.Rewards ?? new([])).Forget();
        SignalBus.Get<MiniGamePopupClickedSignal>().Invoke(
            _eventId, new MiniGamePopupClickedPayload(MainPopup, _impressionSource, "claim", claim.StageIndex));
    }

    /// <summary>
    /// Step 2 frees the list; other steps leave it as it was, since |= can only turn dragging on.
    /// </summary>
    private void OnTutorialStepCompleted(int step) => _list.DragEnabled |= step == 2;
}
