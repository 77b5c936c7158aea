/*
 * Runs the garden's main screen, from planting and boosts to granted wishes and claimed prizes.
 * The constructor builds what needs no data; Initialize then takes the garden from the view data,
 * adds the wishes and the board, subscribes in Hear and activates the engine, in that order. Taps
 * go out as signals or calls, and the engine's answers come back as events that refresh the
 * numbers or start messages, tooltips and flights. A completed order passes through
 * OnOrderCompleted and ShowGranted, which share _onTheirWay and _flying with the other flights.
 * Both ways out report the closing before Close.
 */
using FeatureToggles.Runtime;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.DynamicCurrency.Signals;
using Modules.Reward.Scripts.Service;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.MergeGameEngine.Runtime;
using Quillfen.Nelvora.MiniGameLiveOp.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;
using Quillfen.Nelvora.Tutorial;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;
using static Quillfen.Nelvora.MergeChainGame.Runtime.MergeChainLiveOpConst;

namespace Quillfen.Nelvora.MergeChainGame.Runtime;

/// <summary>The garden: the animals' wishes, the board, and the bag that grows something for energy.</summary>
public sealed class MergeChainMainPopupView : PopupViewBase, IPopupDataInitializable<MiniGamePopupViewData>
{
    public const string Address = "MergeChainMainPopup";

    /// <summary>
    /// Wishes and Board are distances from the top. The framed board reaches from 728 to 728 + 1136
    /// = 1864, and the text below it starts 14 further down.
    /// </summary>
    private const float Wishes = 272, Board = 728, BoardHeight = 1136, Inside = 980, FootHeight = 338;

    /// <summary>The same key for all gardens: a player who has learned this in one knows it in the next.</summary>
    private const string EventMultiplierTutorialKey = "merge_game_chain_event_multiplier_tutorial";

    /// <summary>Where the tutorial shows how to drag one thing onto another.</summary>
    private static readonly (BoardElementPosition Place, string Id)[] FirstPair =
        [(new(6, 5), MiniGameConst.MergeChainGameFtueStep3), (new(6, 1), GardenLessons.Twin)];

    /// <summary>
    /// _plot holds what Initialize adds for the garden. _top lies over the page and the buttons,
    /// and carries inner popups, tooltips and flying pictures.
    /// </summary>
    private readonly SceneObject _plot, _buttons, _bag, _map, _boostPlace, _top;
    private readonly TimerView _timer;
    private readonly LocalizedText _energy, _cost, _boost, _prizes, _iterationText, _banner = Tag("", 300, Orange, 56);
    private readonly MergeArrival _arrival = new();

    /// <summary>Wishes whose prizes are still flying to their place, so that they aren't counted there yet.</summary>
    private readonly List<OrderData> _onTheirWay = [];

    /// <summary>The number of items that are flying to wishes.</summary>
    private int _flying;
    private readonly ScenarioBase _hideButtonsScenario;
    private MergeGarden _garden = null!;
    private Action<OrderData> _claim = null!;
    private string? _dynamicCurrencyName;
    private MiniGamePopupViewData _data = null!;
    private MergeGameBoardView _board = null!;
    private MergeChainOrdersControllerView _ordersControllerView = null!;
    private ItemSelectionInfoController _itemSelectionInfoController = null!;
    /// <summary>
    /// The tooltip created last, kept so that ChangeBoost can dismiss it when the player uses the
    /// button.
    /// </summary>
    private MergeChainPowerBoostTooltipView? _newBoost;
    /// <summary>
    /// The end of the queue of tooltips. It starts as completed, so the first tooltip needn't wait.
    /// </summary>
    private Task _boostNews = Task.CompletedTask;
    private TutorialsDataModel _tutorials = null!;
    private ILogger _logger = null!;
    private IConfigDefaultsService _configDefaults = null!;
    private IDynamicCurrencyService _currencies = null!;

    /// <summary>
    /// The buttons refer to methods that use _garden and _data, which are null until Initialize has
    /// run. Nothing here may read them yet.
    /// </summary>
    [Template(Address)]
    public MergeChainMainPopupView()
    {
        var plant = Label("Plant", ButtonWords.At(92), 250);
        _cost = Label("", Number.At(60), 70, align: -1);
        var button = Button(plant, Plant, Green, 520, 232);
        button.SceneObject.Name = "Plant";
        button.SceneObject.Add(new TutorialObject(MiniGameConst.MergeChainGameFtueStep2, button));
        button.SceneObject.Add(_bag = Icon("seedBag", 206).Left(26, 20)).Add(Row(4, Icon("waterDrop", 70), _cost).At(112, -46));
        plant.At(106, 46);
        _prizes = Badge("", 66);
        var map = SideButton("map", "Prizes", ShowPrizes, Blue);
        map.SceneObject.Add(new TutorialObject(MiniGameConst.MergeChainGameFtueStep4, map));
        map.SceneObject.Add(_prizes.Corner(Vector2.One, -18, -18));
        _boost = Tag("", 92, Pink, 58);
        var boost = SideButton("wateringCanStar", "Boost", ChangeBoost, Orange);
        boost.SceneObject.Add(_boost.Corner(Vector2.One, -20, -16));
        _map = map;
        _iterationText = Tag("", 230);
        _energy = Counter("waterDrop", "", 250);
        Pressable(_energy.Whole, "energy", ShowEnergyHint);
        SceneObject header, sides;
        // The order is also the order of drawing: _plot lies under the buttons, _top over both,
        // and _arrival last, so that a reward rises even above the prize map in _top.
        Screen(
            PageGround(Color.Hex("82D268")), Panorama("bloomGarden", CanvasRenderer.DesignHeight), IslandLook.BloomGarden.Life(),
            header = Group(0, 0,
                Ribbon("Bloom Garden", 800, EventLooks.BloomGarden).Top(44),
                _timer = Timer(280, TimeFormatterKind.LegacyDurationFormatter).Top(210),
                _iterationText.Top(206, -290).Off(),
                sides = Sides(PageInfo(OnInfoButtonClicked), PageCross(OnCloseButtonClicked))).Fill(),
            _plot = Group(0, 0).Fill(),
            _buttons = LowerBar(
                FootHeight,
                Group(1010, FootHeight, button.Bottom(40), map.Left(0, -10), _boostPlace = boost.Right(0, -10), _energy.Top(-34))),
            _top = Group(0, 0).Fill(), _arrival).With(this);
        _showScenario = [Meanwhile(ComeFrom(header, y: 400)), Meanwhile(ComeFrom(_buttons, y: -500)), Meanwhile(Arrive(SceneObject)), Pop(_plot)];
        _hideScenario = [Sink(SceneObject)];
        // Used by EndPlay. The info button and the cross go at once, while the lower bar fades out
        // first and is hidden afterwards, so that it can't be tapped.
        _hideButtonsScenario = [Hide(sides), Fade(_buttons, 0), Hide(_buttons)];
    }

    /// <summary>
    /// The services must be here before play starts: the logger for wrong view data, the others for
    /// the tutorial, its first energy and the first boost.
    /// </summary>
    [Inject]
    public void Receive(
        TutorialsDataModel tutorials, ILogger logger, IConfigDefaultsService configDefaults, IDynamicCurrencyService currencies) =>
        (_tutorials, _logger, _configDefaults, _currencies) = (tutorials, logger, configDefaults, currencies);

    /// <summary>
    /// Must run once, after the services have been received. The views are created before Hear
    /// because its handlers use them, and Hear comes before the engine is activated so that no
    /// event is missed.
    /// </summary>
    public void Initialize(MiniGamePopupViewData data)
    {
        _data = data;
        // Null fails this check too, and only the logged message tells the two cases apart.
        // Throwing stops the popup here, since no later step works without a garden.
        if (data.BaseViewData is not MergeChainGameViewData game)
        {
            _logger.Error(
                data.BaseViewData == null ? "BaseViewData is null in MergeChainMainPopupView" : "BaseViewData is not of type MergeChainGameViewData",
                MergeChainLiveOpConst.Tag);
            throw new InvalidOperationException("Failed to initialize merge chain game main popup: invalid view data");
        }
        (_garden, _claim, _, _dynamicCurrencyName, _) = game;
        _timer.BindTimer(data.TimeLeft);
        _ordersControllerView = _plot.Add(new MergeChainOrdersControllerView(_garden).Top(Wishes));
        _ordersControllerView.SceneObject.Add(new TutorialObject(MiniGameConst.MergeChainGameFtueStep6));
        _itemSelectionInfoController = new ItemSelectionInfoController(_garden, Inside - 60, item => OpenItemInfoPopup(item.itemId.Id));
        // The board lies inside its frame, so it starts one frame width lower and loses two in
        // height. The bag is given as Producer although it stands outside the board.
        _board = _plot.Add(new MergeGameBoardView(_garden.Engine, Inside, BoardHeight - 2 * BoardFrame) { Producer = _bag }.Top(Board + BoardFrame));
        _plot.Add(_banner.Whole.Top(Board - 40).Off());
        _plot.Add(_itemSelectionInfoController.Top(Board + BoardHeight + 14));
        // The first garden has no number: its tag stays switched off, as it was built.
        if (MiniGameUtils.GetIteration(data.Id) is > 1 and var iteration)
        {
            _iterationText.Whole.Active = true;
            _iterationText.SetLocalization("MERGE_ITERATION", "Garden {0}", iteration);
        }
        Hear();
        _garden.Engine.SetEngineActive(true);
        // Pairs with the activation above, so that the engine doesn't stay active once this view
        // is gone.
        AtEnd(() => _garden.Engine.SetEngineActive(false));
        // Without multipliers the boost button is missing altogether. One that is merely locked is
        // shown in grey by Refresh.
        _boostPlace.Active = _garden.MultiplierProvider.MultiplierEnabled;
        Refresh();
        ReportShown(Popups.MainPopup, data.ImpressionSource);
        SignalBus.Get<MergeBoardOpenedSignal>().Invoke(data.Id);
        // Comes last, because the tutorial looks up items in _board and marks them.
        if (data is { ShouldShowTutorial: true, IsFtueSeen: false })
            StartTutorial();
    }

    /// <summary>A sample of the garden on the second day.</summary>
    [Sample("mergeGarden")]
    public static MiniGamePopupViewData HalfWay() => SampleGarden.Grow(150);

    /// <summary>A sample of the garden at the first visit.</summary>
    [Sample("mergeGardenNew")]
    public static MiniGamePopupViewData AtFirst() => SampleGarden.Grow(0);

    /// <summary>A sample of a garden with two items that can be merged.</summary>
    [Sample("mergeGardenFirstPair")]
    public static MiniGamePopupViewData AfterOneTap() => SampleGarden.Grow(-1);

    [Sample("mergeNewBoost")]
    public static SceneObject FirstBoost()
    {
        var popup = new MergeChainMainPopupView();
        popup.Initialize(SampleGarden.Grow(150));
        // ShowTooltip is called directly because it needs none of the received services, while
        // OnMultiplierUnlocked reads the tutorial's state.
        popup.ShowTooltip(() => new(popup._boostPlace)).Forget();
        return Screen(popup.SceneObject);
    }

    /// <summary>
    /// Connects the garden's events with this view. The lambdas are kept in variables because
    /// unsubscribing needs the same delegate again; a second lambda with the same text wouldn't be
    /// removed. Whatever is added here must also be removed in AtEnd, or the garden goes on calling
    /// a view that has ended.
    /// </summary>
    private void Hear()
    {
        var (board, orders, multiplier) = (_garden.Engine.MergeGameEngineActions, _garden.OrdersController, _garden.MultiplierProvider);
        Action<MergeGameEntity> full = _ => _itemSelectionInfoController.ShowMessage("MERGE_FULL", "No room left! Merge something first."),
            empty = _ => ShowOutOfEnergyAlert().Forget();
        Action<ProduceData> produced = _ => PartMotion.Of(_bag).Scale(1, 0.35f).From(new Vector2(0.82f)).Ease(Ease.OutBack, 3);
        Action<MergeGameEntity> collected = ShowTreasure;
        // The item's position is read at once, before OnOrderCompleted starts to wait, because the
        // flight sets off from there later.
        Action<OrderData, MergeGameEntity> granted = (order, item) => OnOrderCompleted(order, item.position.Position).Forget();
        Action<MergeGameElementInfoData> told = _itemSelectionInfoController.CreateNewInfoText;
        board.BoardFullAlert += full;
        board.OutOfEnergyAlert += empty;
        board.EntityProduced += produced;
        board.ResourceEntityCollected += collected;
        board.ItemInfoUpdated += told;
        // Refresh after a simulation is what brings the energy and the prizes up to date once the
        // engine has handled a tap.
        board.SimulationEnded += Refresh;
        orders.OrderCompleted += granted;
        multiplier.MultiplierUnlocked += OnMultiplierUnlocked;
        multiplier.MultiplierChanged += ShowBanner;
        AtEnd(() =>
        {
            board.BoardFullAlert -= full;
            board.OutOfEnergyAlert -= empty;
            board.EntityProduced -= produced;
            board.ResourceEntityCollected -= collected;
            board.ItemInfoUpdated -= told;
            board.SimulationEnded -= Refresh;
            orders.OrderCompleted -= granted;
            multiplier.MultiplierUnlocked -= OnMultiplierUnlocked;
            multiplier.MultiplierChanged -= ShowBanner;
        });
        Listen<DynamicCurrencyInventoryUpdatedSignal>(OnGained);
    }

    /// <summary>The lobby's tutorial goes on here, unless the player has left the lobby before its first step.</summary>
    private void StartTutorial()
    {
        var (engine, board) = (_garden.Engine.Board, _garden.Engine.MergeGameEngineActions);
        foreach (var (place, id) in FirstPair)
        {
            // A place without an item is passed over, so the tutorial may start with only one of
            // the two marked, or none.
            if (engine.Query.GetItemEntityByPosition(place) is { } item)
                _board.Find(item)?.Add(new TutorialObject(id));
        }
        Listen<MiniGameTutorialStepClicked>(
            (string step) =>
            {
                // Until its last step, the board gives no hints of its own.
                engine.EngineConfig.IsHintEnabled = step == MiniGameConst.MergeChainGameFtueStep6;
                // The energy is given only when the step that asks for planting is reported.
                if (step == MiniGameConst.MergeChainGameFtueStep2)
                    GiveFirstEnergy();
            },
            _data.Id);
        board.EntityProduced += OnFirstPlanted;
        // The hints belong to the engine's configuration and not to this view, so they must be
        // turned on again even if the player leaves halfway. Removing OnFirstPlanted a second time
        // does nothing.
        AtEnd(() =>
        {
            engine.EngineConfig.IsHintEnabled = true;
            board.EntityProduced -= OnFirstPlanted;
            // What the tutorial points at has gone.
            SignalBus.Get<AbortTutorialSignal>().Invoke(_data.Id);
        });
        // Sent only after the listeners are in place, so that a step reported in answer isn't
        // missed.
        SignalBus.Get<MergeChainGameInnerTutorialStartedSignal>().Invoke();

        void OnFirstPlanted(ProduceData produced)
        {
            // Only the first plant matters, so the handler removes itself before it decides
            // anything.
            board.EntityProduced -= OnFirstPlanted;
            // The step that drags one item onto another needs a real pair. It is skipped by the
            // toggle, or when either place is empty, holds a box or holds another item than the
            // one just grown.
            if (_configDefaults.GetToggle(TutorialStep3SkipToggle)
                || !Array.TrueForAll(FirstPair, twin => engine.Query.GetItemEntityByPosition(twin.Place) is { hasItemId: true, IsBox: false } item
                    && item.itemId.Id == produced.ProducedEntity.itemId.Id))
                SignalBus.Get<MergeChainGameInnerTutorialSkipSignal>().Invoke();
        }
    }

    /// <summary>The tutorial's first task needs some. Who plays without the tutorial can't get more by coming back.</summary>
    private void GiveFirstEnergy()
    {
        // Tops up an empty balance to 1, and leaves a player who has 1 or more as they are. As the
        // update isn't queued, OnGained refreshes the numbers for it but doesn't report it to the
        // icon.
        if (_garden.CurrencyController.CurrencyAmount < 1)
            _currencies.AddDynamicCurrency(
                _dynamicCurrencyName!, 1, useQueue: false, InventoryUpdateReason.MiniGame,
                InventoryUpdatePayload.CreateInventoryUpdateForDynamicCurrency(
                    InventoryUpdateReason.MiniGame, _dynamicCurrencyName!, isWithCachedDefaults: false));
    }

    private void OnGained(DynamicInventoryUpdatedPayload gained)
    {
        Refresh();
        // The player has already seen the energy arrive here, so the icon needn't show it again.
        if (gained.UseQueue && gained.CurrencyName == _dynamicCurrencyName)
            SignalBus.Get<MiniGameCurrencyCollectedSignal>().Invoke(_data.Id, gained.Amount);
    }

    /// <summary>
    /// Reads the numbers afresh from the garden, so it can be called at any time and repeatedly.
    /// The banner isn't touched here; it follows MultiplierChanged.
    /// </summary>
    private void Refresh()
    {
        _energy.SetNonLocalizedText($"{_garden.CurrencyController.CurrencyAmount}");
        // The cost of a seed equals the selected boost: at x4, a seed costs 4.
        _cost.SetNonLocalizedText($"{_garden.MultiplierProvider.SelectedMultiplier}");
        _boost.SetNonLocalizedText($"x{_garden.MultiplierProvider.SelectedMultiplier}");
        // Grey means that nothing above x1 is unlocked. ChangeBoost still answers a tap then, and
        // names the item to make.
        Placing.RectOf(_boostPlace).IsGrey = _garden.MultiplierProvider.UnlockedMultiplier == 1;
        CountPrizes();
    }

    /// <summary>Appears only when the player has changed the boost.</summary>
    private void ShowBanner()
    {
        _banner.Whole.Active = _garden.MultiplierProvider.SelectedMultiplier > 1;
        _banner.SetLocalization("MERGE_BOOST_ON", "Boost: x{0}", _garden.MultiplierProvider.SelectedMultiplier);
    }

    private void CountPrizes()
    {
        // Only claimable orders are subtracted, because the others aren't in the count. With 3
        // unclaimed prizes, one of them still flying, the badge shows 2; a flying wish without a
        // claimable prize leaves it at 3.
        var unclaimed = _garden.OrdersController.UnclaimedOrdersAmount - _onTheirWay.Count(_garden.OrdersController.CanClaim);
        _prizes.Whole.Active = unclaimed > 0;
        _prizes.SetNonLocalizedText($"{unclaimed}");
    }

    private void Plant()
    {
        // The bag has no planting logic of its own. It sends a click on the producer's place, and
        // the engine answers with events that Hear has subscribed to: something grown, a full
        // board or missing energy.
        SignalBus.Get<MergeGameEngineSignals.Click>().Invoke(_data.Id, new ClickData(MainProducerPosition, ClickSource.Player));
        // Reports the remaining energy.
        Report(Buttons.Producer);
    }

    /// <summary>
    /// May open an offer of energy. If the player has no more energy after it, the boost is lowered to one that the energy pays for.
    /// </summary>
    private async Task ShowOutOfEnergyAlert()
    {
        var (before, offers, closed) = (_garden.CurrencyController.CurrencyAmount, new Listeners(), new TaskCompletionSource());
        var promotionTriggered = false;
        // Both listeners must exist before the trigger is sent, or an offer that opens and closes
        // at once would go unnoticed.
        offers.Listen<PromotionTriggeredSignal>((PromotionTriggeredPayload _) => { promotionTriggered = true; });
        offers.Listen<PromotionPopupClosedSignal>((PromotionImpressionPayload _) => { closed.TrySetResult(); });
        try
        {
            SignalBus.Get<OutOfEnergyTriggerSignal>().Invoke();
            // An offer may announce itself at any time in this frame, so the decision waits for
            // its end. Without an announcement there is nothing to wait for, and the closing
            // signal would never come.
            await Wait.EndOfFrame(Token);
            if (promotionTriggered)
                await closed.Task.WaitAsync(Token);
        }
        finally
        {
            // Also runs when the wait is cancelled because the view has ended.
            offers.End();
        }
        // The boost is kept if the balance has grown. With 3 energy at x4 and nothing gained, the
        // limit becomes 3; after a gain of 20, x4 stays.
        if (_garden.CurrencyController.CurrencyAmount <= before)
            _garden.MultiplierProvider.SetMaxMultiplier(_garden.CurrencyController.CurrencyAmount);
        Refresh();
        // Whoever has just seen an offer gets no further message about missing energy.
        if (promotionTriggered)
            return;
        // Energy that still pays for the lowered boost means that planting can go on, so the
        // player is told of the new boost. Otherwise the hint explains where energy comes from.
        if (_garden.CurrencyController.CurrencyAmount >= _garden.MultiplierProvider.SelectedMultiplier)
            _itemSelectionInfoController.ShowMessage(
                "MERGE_BOOST_LOWER", "Not enough water for that boost! Now it’s x{0}.", _garden.MultiplierProvider.SelectedMultiplier);
        else
            ShowEnergyHint();
        _ = PartMotion.Of(_energy.Whole).Scale(1, 0.5f).From(new Vector2(1.25f)).Ease(Ease.OutElastic);
    }

    private void ShowEnergyHint() => _itemSelectionInfoController.ShowMessage(
        "MERGE_ENERGY", "Win levels to get water. Any water left over is kept for the next garden, for up to {0:# day|# days}.", _data.DaysKept);

    /// <summary>The first boost is explained before it is named.</summary>
    private void OnMultiplierUnlocked(int boost)
    {
        // The general explanation comes once per player, the unlocked number each time. Both go
        // through ShowTooltip, which queues them in this order. The explanation is marked as seen
        // before it is shown, so that a second unlock can't queue it again.
        if (!_tutorials.IsSeenFtue(EventMultiplierTutorialKey))
        {
            _tutorials.SetFtueState(EventMultiplierTutorialKey, true);
            ShowTooltip(() => new(_boostPlace)).Forget();
        }
        ShowTooltip(() => new(boost)).Forget();
    }

    /// <summary>The player may unlock the next boost while the last one is still shown.</summary>
    private Task ShowTooltip(Func<MergeChainPowerBoostTooltipView> tooltip) => _boostNews = ShowAfter(_boostNews, tooltip);

    /// <summary>The text below the board is hidden meanwhile.</summary>
    private async Task ShowAfter(Task before, Func<MergeChainPowerBoostTooltipView> tooltip)
    {
        // The tooltip is passed as a function so that it is created only when its turn has come,
        // and _newBoost always refers to the one created last.
        await before;
        var banner = _top.Add(_newBoost = tooltip());
        _itemSelectionInfoController.SceneObject.Active = false;
        await banner.Show();
        _itemSelectionInfoController.SceneObject.Active = true;
    }

    private void ChangeBoost()
    {
        _newBoost?.Leave();
        // The locked message needs an item to name. If none is configured, the tap goes on to the
        // next boost like any other.
        if (_garden.MultiplierProvider is { UnlockedMultiplier: 1, SecondMultiplierUnlockItemId: { } item })
            _itemSelectionInfoController.ShowMessage(
                "MERGE_BOOST_LOCKED", "A boost grows better plants. First make this: {0}", _garden.NameWithPicture(item));
        else
        {
            _garden.MultiplierProvider.SetNextMultiplier();
            // Back at x1 there is nothing to explain, so the usual text returns.
            if (_garden.MultiplierProvider.SelectedMultiplier > 1)
                _itemSelectionInfoController.ShowMessage("MERGE_BOOST_USE", "Each seed now costs more water, but grows into a better plant.");
            else
                _itemSelectionInfoController.SetDefaultText();
        }
        // Reports the new choice.
        Report(Buttons.Multiplier);
        // The cost and the label on the button have changed with the choice.
        Refresh();
    }

    private void OnInfoButtonClicked()
    {
        Report(Buttons.Info);
        ReportShown(Popups.InfoPopup, Reason.InfoClicked);
        // The rules call back when they are closed, and OnInfoButtonCloseClicked then reports it.
        _top.Add(new MergeRules(_data.DaysKept, OnInfoButtonCloseClicked));
    }

    private void OnInfoButtonCloseClicked()
    {
        ReportClosed(Popups.InfoPopup, Reason.InfoClicked, Buttons.TapToContinue);
        _garden.Engine.Board.EngineConfig.IsHintEnabled = true;
    }

    private void OnRewardMapCloseClicked()
    {
        ReportClosed(PageName.RewardsMap, Source.RewardMapButtonClicked, Buttons.X);
        SignalBus.Get<MergeChainCloseRewardMapSignal>().Invoke();
    }

    private void OpenItemInfoPopup(string? item) => _top.Add(new MergeChainItemInfoPopupView(_garden, item));

    private void ShowPrizes()
    {
        ReportShown(PageName.RewardsMap, Source.RewardMapButtonClicked);
        // A failure while the map is being built is logged, and the garden stays open and
        // playable.
        try
        {
            _top.Add(new MergeChainRewardMapView(
                _garden, Take,
                order =>
                    new("", _data.Id, _garden.OrdersController.NumberOf(order)) { ExtraAnalytics = new() { ["source"] = _data.ImpressionSource } },
                OnRewardMapCloseClicked));
        }
        catch (Exception problem)
        {
            _logger.Error("Error while opening Reward Map Popup: " + problem.Message, MergeChainLiveOpConst.Tag);
        }
    }

    /// <summary>
    /// The prize is claimed first, so that Refresh no longer counts it. The arrival isn't awaited,
    /// which lets the player take the next prize while this one is still rising.
    /// </summary>
    private void Take(OrderData order, SceneObject from)
    {
        _claim(order);
        SoundManager.Instance?.PlaySoundFx(SoundFxType.GiftSound, 0, isLooping: false);
        _arrival.Show(order.Rewards!, from).Forget();
        Refresh();
        SignalBus.Get<MiniGamePopupClickedSignal>().Invoke(_data.Id, new MiniGamePopupClickedPayload(
            PageName.RewardsMap, _data.ImpressionSource, Buttons.Claim, StageIndex: null, order.Rewards, _garden.OrdersController.NumberOf(order)));
    }

    /// <summary>A collected treasure rises from its place on the board.</summary>
    private void ShowTreasure(MergeGameEntity treasure)
    {
        // Only items whose resource capability carries rewards are shown. For others nothing
        // rises.
        if (_garden.Engine.Board.ItemDataProvider.Find(treasure.itemId.Id)?.ResourceCapability?.Rewards is { } prize)
            _arrival.Show(prize, _board.BedAt(treasure.position.Position)).Forget();
    }

    /// <summary>
    /// Handles one granted wish from its completion to the end of its flight. Several of these can
    /// run at once, as the player goes on merging meanwhile. The last wish ends play immediately,
    /// before its flight, so that nothing more can be planted. The others are put on _onTheirWay,
    /// which keeps their prizes off the badge until they land.
    /// </summary>
    private async Task OnOrderCompleted(OrderData order, BoardElementPosition place)
    {
        var isLast = _garden.OrdersController.IsLastOrder(order);
        if (isLast)
            EndPlay();
        else
            _onTheirWay.Add(order);
        // The list of wishes doesn't move on while something still flies to a visible one.
        while (_flying > 0 && !_ordersControllerView.IsInSight(order))
            await Wait.NextFrame(Token);
        // Counted only after the wait above; otherwise an order out of sight would wait for its
        // own flight to end.
        _flying++;
        try
        {
            await ShowGranted(order, place, isLast);
        }
        catch when (isLast && !IsDestroyed)
        {
            // No button leads out of a finished garden any more.
            Finish();
            // Passed on after the garden has been closed, so that the error isn't lost.
            throw;
        }
        finally
        {
            _flying--;
        }
        // The list moves on after the last flight only. With two wishes in the air, the first to
        // land leaves _flying at 1, and the second brings it to 0 and calls GoOn.
        if (_flying == 0 && !isLast && !IsDestroyed)
            _ordersControllerView.GoOn();
    }

    /// <summary>The finished item flies up to the animal that wanted it, and then on to the prize.</summary>
    private async Task ShowGranted(OrderData order, BoardElementPosition place, bool isLast)
    {
        // Takes at least half a second, and longer if the list has to scroll to the wish first.
        // The flight needs the card in sight as its target.
        await Task.WhenAll(Wait.Seconds(0.5f, Token), _ordersControllerView.ShowInSight(order));
        var picture = _garden.PictureOf(order.Item);
        await MergeFlight.StartAtoB(_top, picture, _board.BedAt(place), _ordersControllerView.CardOf(order), MergeGameItemView.Size);
        // If the player leaves meanwhile, the wish is shown as granted next time.
        if (IsDestroyed)
            return;
        // The player can leave during each of these waits, so IsDestroyed is checked again after
        // them, before the view is touched.
        await _ordersControllerView.Activate(order);
        if (IsDestroyed)
            return;
        if (isLast)
        {
            // The configured end may have no prize, or one that was already claimed.
            if (_garden.OrdersController.GrandPrizeOrder is not { } grandPrize || !_garden.OrdersController.CanClaim(grandPrize))
            {
                // Without a prize to claim there is no popup with a button, so the garden closes
                // by itself.
                Finish();
                return;
            }
            ReportShown(Popups.GrandPrizePopup, Reason.IterationCompleted);
            _top.Add(new MergeChainGrandPrizePopupView(_garden, TakeGrandPrize));
            return;
        }
        // After the last wish, there is no map.
        var goesToMap = order.IsMilestone && order != _garden.OrdersController.GrandPrizeOrder && !_garden.OrdersController.IsFinished;
        // Only a milestone has a prize on the map, so only its picture flies on from the card to
        // the map button. For the others the order ends at the card.
        if (goesToMap)
            await MergeFlight.StartAtoB(_top, picture, _ordersControllerView.CardOf(order), _map, 110);
        if (IsDestroyed)
            return;
        // The order is removed before counting, so the badge goes up just as the picture reaches
        // the map. Orders that don't fly there are removed here as well, or they would stay on the
        // list.
        _onTheirWay.Remove(order);
        CountPrizes();
        if (goesToMap)
            _ = PartMotion.Of(_prizes.Whole).Scale(1, 0.4f).From(new Vector2(1.4f)).Ease(Ease.OutBack);
    }

    /// <summary>After the last wish, the player can only claim the grand prize.</summary>
    private void EndPlay()
    {
        // Hints and selection are switched off in the engine's configuration, the timer is
        // released from the remaining time, and the buttons go. After that, the way out is the
        // grand prize popup or Finish.
        _garden.Engine.Board.EngineConfig.IsHintEnabled = false;
        _garden.Engine.Board.EngineConfig.IsSelectDisabled = true;
        _timer.UnBindTimer();
        _hideButtonsScenario.ExecuteSafe();
    }

    /// <summary>The event ends with that, and pays everything that is left. The garden is reported as closed first.</summary>
    private void TakeGrandPrize()
    {
        Finish();
        ReportClosed(Popups.GrandPrizePopup, Reason.IterationCompleted, Buttons.Claim);
    }

    private void OnCloseButtonClicked()
    {
        // A tap is behind this closing, so it is reported both as a click and as a closed page,
        // unlike in Finish.
        ReportClosed(Popups.MainPopup, _data.ImpressionSource, Buttons.X);
        SignalBus.Get<MergeBoardClosedSignal>().Invoke(_data.Id, Buttons.X);
        Close();
    }

    /// <summary>Reports an end that wasn't caused by a tap.</summary>
    private void Finish()
    {
        // The signal is sent directly because ReportClosed would also report a click on a button.
        SignalBus.Get<MiniGamePopupClosedSignal>().Invoke(_data.Id, new MiniGamePopupClosedPayload(Popups.MainPopup, Reason.IterationCompleted, ""));
        SignalBus.Get<MergeBoardClosedSignal>().Invoke(_data.Id, Reason.IterationCompleted);
        // Comes after the signals, so that listeners hear of the closing while the view still
        // exists.
        Close();
    }

    private void Report(string button) => Report(Popups.MainPopup, _data.ImpressionSource, button);

    private void Report(string page, string source, string button) =>
        SignalBus.Get<MiniGamePopupClickedSignal>().Invoke(_data.Id, new MiniGamePopupClickedPayload(page, source, button));

    private void ReportShown(string page, string source) =>
        SignalBus.Get<MiniGamePopupShownSignal>().Invoke(_data.Id, new MiniGamePopupShownPayload(page, source));

    private void ReportClosed(string page, string source, string button)
    {
        // A page closed by a button counts twice, first as a click and then as closed, both with
        // the same page, source and button.
        Report(page, source, button);
        SignalBus.Get<MiniGamePopupClosedSignal>().Invoke(_data.Id, new MiniGamePopupClosedPayload(page, source, button));
    }
}
