/*
 * Provides the frame, life cycle and reports that the concrete stores share. Activate and the link
 * for more call Open, which runs Fill and then reports; Fill starts a due sale, asks the subclass
 * for offers and rows, and passes them to Show. OpenAgain refills in the same mode without a
 * report of an opening. The screen owns the rows on show and destroys them at the next Show or on
 * closing. Construct must have run before Activate.
 */
using Core.Event;
using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Engine.Motion;
using Nelvora.Features.Store.Offers;
using Nelvora.Features.Store.Opening;
using Nelvora.Features.Store.Sales;
using Nelvora.Features.Store.Tiles;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Purchases;
using Nelvora.Game.Screens;
using Nelvora.Game.Store;
using Quillfen.Nelvora.Iap;
using UI.PopUpNs;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Store.Screens;

/// <summary>A shop under a striped roof. It first shows the best offers, and then everything on request.</summary>
public abstract class StoreScreen : FastAndFullScreenPopUp
{
    /// <summary>
    /// Rows start 0.07 seconds apart and take 0.35 to grow, so the third starts at 0.14 and ends at
    /// 0.49.
    /// </summary>
    private const float Top = 254, Gap = 10, RoomForRibbon = 48, SecondsBetweenRows = 0.07f, PopSeconds = 0.35f, SmallestScale = 0.8f;

    private readonly SceneObject _shelves, _pennants;
    private readonly ScrollView _scroll;
    /// <summary>
    /// The rows now on the shelves. Clear destroys them, so a row mustn't be used again after the
    /// next Show.
    /// </summary>
    private List<SceneObject> _containerList = [];
    private Sequence? _entrance;
    /// <summary>
    /// Starts empty and not null, so that PassOf and the two pass properties work before Construct.
    /// </summary>
    private IStoreBanner[] _passes = [];
    private NewStoreStatSender _reporter = null!;
    private StoreDoor _door = null!;
    /// <summary>
    /// The mode of the last Fill, kept so that OpenAgain repeats it.
    /// </summary>
    private bool _isPreview;
    /// <summary>
    /// True between Activate and DeactivateNow. It keeps late price updates from filling a closed
    /// store.
    /// </summary>
    private bool _isOpen;

    protected StoreScreen()
    {
        _shelves = Group(1125, 0);
        _shelves.Add(new LayoutGroup
        {
            Flow = Flow.Column,
            Gap = new Vector2(Gap),
            Padding = new Margins(0, Top, 0, 70),
            ChildAlign = new Vector2(0.5f, 1),
            FitsHeight = true,
        });
        var view = Group(1125, 0, _shelves).At(0, 0);
        var rect = Placing.RectOf(view);
        // Stretches the view over the full height while it stays centred, so the scroll area
        // follows the size of the screen.
        rect.AnchorMin = new Vector2(0.5f, 0);
        rect.AnchorMax = new Vector2(0.5f, 1);
        // Invisible, but it receives touches, so that a drag can also begin between the rows.
        view.Add(new Image { Tint = Engine.Color.Clear, RaycastTarget = true });
        _scroll = view.Add(new ScrollView { Content = Placing.RectOf(_shelves) });
        var coins = Counter("coin", "0", 390);
        coins.SceneObject.Add(new CoinVisualizerInLevel(coins));
        Screen(
            MarketSky(), _pennants = Pennants().Off(), view, Awning(), coins.Top(44),
            IconButton("close", OnCloseButtonDown, Red, 112).Corner(Vector2.One, 40, 34))
            .With(this);
    }

    /// <summary>Gets to know what the player sees and does here.</summary>
    protected virtual NewStoreStatSender? Reporter => _reporter;
    protected IStoreSaleService Sales { get; private set; } = null!;
    protected IIapService Products { get; private set; } = null!;
    protected IStoreGrants Grants { get; private set; } = null!;
    /// <summary>
    /// Arguments of another type, or none, count as CoinVisualizer.
    /// </summary>
    protected OpenStoreReason Reason => (lastScreenArguments as StoreScreenArguments)?.openStoreReason ?? OpenStoreReason.CoinVisualizer;

    /// <summary>What has led the player here, as reports call it.</summary>
    protected string Trigger => _door.LastTrigger;

    /// <summary>If it can be bought now.</summary>
    protected IStoreBanner? SeasonPass => Array.Find(_passes, static pass => !pass.IsWeekly && pass.PackOnSale != null);

    /// <summary>If it can be bought now.</summary>
    protected IStoreBanner? WeeklyPass => Array.Find(_passes, static pass => pass.IsWeekly && pass.PackOnSale != null);

    [Inject]
    public void Construct(
        IIapService products, IStoreGrants grants, NewStoreStatSender reporter, IStoreSaleService sales, StoreDoor door,
        IStoreBanner[] passes)
    {
        _reporter = reporter;
        Sales = sales;
        Products = products;
        Grants = grants;
        _passes = passes;
        _door = door;
    }

    protected override void OnWake()
    {
        EventManager.StoreControllerInitialized += UpdateStore;
        // Paired with the subscription above, since the event would otherwise keep the screen and
        // go on calling it.
        AtEnd(() => EventManager.StoreControllerInitialized -= UpdateStore);
    }

    public override void Activate(ScreenArguments? screenArguments)
    {
        base.Activate(screenArguments);
        _isOpen = true;
        // The sale state is prepared before Open, because Fill asks at once whether a sale starts.
        Sales.CheckSaleFirstInitialized();
        Open(isPreview: true);
    }

    public override void DeactivateNow(CloseScreenArguments closeScreenArguments)
    {
        base.DeactivateNow(closeScreenArguments);
        // A second call stops here, so the closing report and the completion action run once per
        // opening. The flag falls before the action runs, which may itself lead back here.
        if (!_isOpen)
            return;
        _isOpen = false;
        Clear();
        Reporter?.SendCloseNewStoreStat();
        lastScreenArguments?.onCompleteAction?.Invoke();
    }

    public virtual void OnCloseButtonDown() => new CloseStoreCommand(CloseStoreReason.UserClose).Execute();

    /// <summary>More appears below what the player has seen already.</summary>
    public void OnMoreButtonDown()
    {
        Reporter?.SendClickStoreMoreButtonStat();
        // Remembered because Show jumps to the top. The full list replaces the preview instead of
        // being appended, so the old place must be restored afterwards.
        var place = new Vector2(_scroll.X.Position, _scroll.Y.Position);
        Open(isPreview: false);
        _scroll.JumpTo(place);
    }

    /// <summary>Quieter than what is for sale.</summary>
    internal static SceneObject MoreLink(Action open)
    {
        var button = IconButton("next", open, Blue, 98, turn: -90).SceneObject;
        button.Name = "More";
        return button;
    }

    protected virtual bool CanRestore(bool isPreview) => !isPreview;

    /// <summary>
    /// May run twice in one Fill: when a sale has just begun, the full list is fetched again for
    /// the report.
    /// </summary>
    protected abstract List<InAppBundleParam> FindOffers(bool isPreview);

    /// <summary>Creates the rows from top to bottom.</summary>
    protected abstract List<SceneObject> CreateLayout(List<InAppBundleParam> offers);

    /// <summary>Only counted: the platform delivers earlier purchases by itself, at each start.</summary>
    private void Restore() => Reporter?.SendClickStoreRestoreButtonStat();

    /// <summary>
    /// Fill runs before the report, so the remaining sale time sent includes a sale that this
    /// opening has started.
    /// </summary>
    protected void Open(bool isPreview) => ReportOpening(Fill(isPreview), isPreview);

    /// <summary>
    /// Offers of type NelvoPass are left out while no weekly pass is on sale.
    /// </summary>
    protected virtual void ReportOpening(List<InAppBundleParam> offers, bool isPreview) => Reporter?.SendStoreImpressionStat(
        isPreview ? "Preview" : "Full", Reason,
        offers.FindAll(offer => offer.InAppType != InAppType.NelvoPass || WeeklyPass != null),
        Sales.GetRemainingSaleDurationInSeconds());

    private List<InAppBundleParam> Fill(bool isPreview)
    {
        _isPreview = isPreview;
        // Comes before the offers are found, since a new sale resets the rounding, and the layouts
        // read whether a sale is on.
        var isNewSale = Sales.TryStartSale();
        var offers = FindOffers(isPreview);
        var rows = CreateLayout(offers);
        if (isNewSale)
            Reporter?.SendGlobalRoundingRulesTriggeredStat(Sales.GenerateEventId(), FindOffers(isPreview: false));
        // Added after the layout, so both buttons stand below the rows whatever the subclass
        // returns.
        if (isPreview)
            rows.Add(MoreLink(OnMoreButtonDown));
        if (CanRestore(isPreview))
            rows.Add(Button("Restore", Restore, Blue, 400, 120));
        Show(rows, StoreData.PlayerActivityTrackRecord.inSale);
        return offers;
    }

    /// <summary>
    /// Each tap gets a new controller, with the trigger as it is at that moment.
    /// </summary>
    protected void Buy(InAppBundleParam offer) => new BundleController(offer, Trigger, Products, Grants, Reporter).OnPurchaseButtonDown();

    /// <summary>Returns nothing if the offer is no pass.</summary>
    protected SceneObject? PassOf(InAppBundleParam offer) =>
        Array.Find(_passes, pass => pass.PackOnSale == offer.ID)
            ?.Create(Reason, Trigger, () => Reporter?.SendClickStorePurchaseButtonStat(offer)) is { } tile ? RowOf(tile) : null;

    /// <summary>The ribbon of what follows rises above its tile.</summary>
    protected static SceneObject RowOf(SceneObject pass) =>
        Group(
            BundleViewer.Width, OfferHeight + RoomForRibbon,
            Group(BundleViewer.Width, OfferHeight, ShopShelf(first: 5), pass.At(0, 0)).Top(0));

    /// <summary>Fills the store anew after a change, and keeps the place to which the player has scrolled.</summary>
    protected void OpenAgain()
    {
        var place = new Vector2(_scroll.X.Position, _scroll.Y.Position);
        Fill(_isPreview);
        _scroll.JumpTo(place);
    }

    /// <summary>Shows one after the other.</summary>
    internal void Show(List<SceneObject> rows, bool inSale)
    {
        // Must come before the new list is stored, or Clear would destroy the new rows instead of
        // the old ones.
        Clear();
        _pennants.Active = inSale;
        _containerList = rows;
        var entrance = _entrance = Move.Sequence().For(_shelves);
        foreach (var (place, row) in rows.Index())
        {
            _shelves.Add(row);
            // Completed at once, so the row is already transparent before its turn in the entrance
            // comes.
            PartMotion.Of(row).Alpha(0, 0).Complete();
            // Blocks taps on rows that aren't visible yet.
            var input = row.GetOrAdd<CanvasGroup>();
            input.Interactable = false;
            entrance.InsertCall(place * SecondsBetweenRows, () =>
            {
                PartMotion.Of(row).Alpha(1, PopSeconds / 2);
                // Taps are allowed again when the growth ends or is cut short.
                PartMotion.Of(row).Scale(1, PopSeconds).From(new Vector2(SmallestScale)).Ease(Ease.OutBack).Killed(() => input.Interactable = true);
            });
        }
        // Callers that want to keep the player's place jump back after this.
        _scroll.JumpTo(Vector2.Zero);
    }

    /// <summary>The platform may send its prices only now.</summary>
    private void UpdateStore(IReadOnlyDictionary<string, InAppModel> products)
    {
        if (_isOpen)
            OpenAgain();
    }

    private void Clear()
    {
        // The entrance goes first, since its pending calls would otherwise animate destroyed rows.
        _entrance?.Kill();
        _containerList.ForEach(static row => row.Destroy());
        _containerList = [];
    }
}
