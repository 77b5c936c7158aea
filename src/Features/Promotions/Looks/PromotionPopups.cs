/*
 * Builds the popups of promotions, the explanation of how they go, and the lobby icon. The four
 * offer popups send a header and their contents through PromotionPanel.Make, attach themselves to
 * the screen it returns, and put its pieces into the fields of their base views. Three of them
 * then call OfferShelf.Put, which makes a list and its window scroll and sets a card template for
 * each display type, while OfferRowPopup works with a fixed row of holders. Construction uses no
 * promotion data: what depends on it, such as BestPrize and the trail, is filled in OnPopupOpen.
 */
using Nelvora.Engine;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Common.Common.UI;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Promotions.Looks;

/// <summary>The common parts of all promotion popups: a title, a picture, the time left, and a button for an explanation.</summary>
internal static class PromotionPanel
{
    public const float HeaderHeight = 410, OffersTop = 480;

    /// <summary>Something that stands on the ground of a header's picture.</summary>
    public static SceneObject Standing(string icon, float size, float x, float above) => Standing(Icon(icon, size).SceneObject, size, x, above);

    /// <summary>
    /// The shadow comes before the figure so that it lies behind it, and it sticks out below the
    /// feet by 8% of the size. A size of 250 gives a shadow of 215 that reaches 20 below the group.
    /// </summary>
    public static SceneObject Standing(SceneObject figure, float size, float x, float above) =>
        Group(size, size, GroundShadow(size * 0.86f).Bottom(-size * 0.08f), figure.At(0, 0)).Bottom(above, x);

    /// <summary>A picture with a back and a front, and between them what is sold from it.</summary>
    /// <param name="above">How far the wares' feet are from its middle.</param>
    public static SceneObject Filled(string picture, float width, float height, SceneObject wares, float above) => Group(width, height,
        Layer(PartOf(picture, width, "back"), width, height), wares.At(0, above), Layer(PartOf(picture, width, "front"), width, height));

    /// <summary>The event's data may say other words in the place of these.</summary>
    public static LocalizedText Replaceable(string name, LocalizedText words)
    {
        words.SceneObject.Add(new DynamicTextComponent(name));
        return words;
    }

    /// <summary>
    /// Returns the whole screen without an owner. The calling popup must attach itself using With
    /// before it reads its own SceneObject, as the hide scenarios and CollectablesView.Over do. The
    /// panel, timer and info group come out separately because the callers need them for the
    /// opening scenario and for fields of their base views.
    /// </summary>
    public static SceneObject Make(
        string title, SceneObject header, float height, Action close, Action explain, out SceneObject panel,
        out TimerView timer, out SceneObject info, params ReadOnlySpan<SceneObject> parts)
    {
        // The timer is created among the popup's arguments, so the out parameter is set on the
        // way. It stands at 380, which is 30 above the header's lower edge, and so overlaps the
        // picture.
        panel = Popup(Replaceable("title", PopupTitle(title, ForSale)), height, close,
            header.Add(IconButton("info", explain, Blue, 112).SceneObject.Corner(Vector2.UnitY, 34, 72)),
            timer = Timer(320, TimeFormatterKind.LegacyDurationFormatter).Top(HeaderHeight - 30));
        // The parts follow the header and the timer in the order given, so a later part lies over
        // an earlier one.
        foreach (var part in parts)
            panel.Add(part);
        // The info group is last and fills the screen, so whatever is put into it later covers
        // both the shade and the panel.
        var screen = Screen(Shade(), panel, info = Group(0, 0).Fill());
        screen.Add(new DynamicTextComponentController());
        return screen;
    }
}

/// <summary>Shows the rewards of the best offer in the header's picture.</summary>
internal sealed class BestPrize : Component
{
    private readonly RewardsHolderView _prizes =
        new() { Gap = 0.04f, HasLargePictures = true, EnableTooltipButton = false, _hideText = true, _hideInfoIcon = true };
    private readonly float _size, _room;

    /// <param name="size">The size of one thing.</param>
    /// <param name="room">The room for several things beside each other.</param>
    public BestPrize(float size, float room)
    {
        _size = size;
        _room = room;
        Group(0, 0, _prizes, Twinkles(room + 150, size).At(0, size / 2)).With(this);
    }

    /// <summary>
    /// May be called again with other data, since size, place and rewards are all set anew. Without
    /// offers the rewards are null and the size is that for one thing.
    /// </summary>
    public void Show(PromotionViewData promotion)
    {
        // False sorts before true, so MaxBy finds the first offer that has a sale key. If none has
        // one, all are equal and the first offer wins; an empty array gives null.
        var best = promotion.OffersData?.MaxBy(static offer => !string.IsNullOrEmpty(offer.PromotionalSaleKey))?.Rewards;
        // Things shrink only if they don't fit beside each other. With size 164 and room 440, two
        // things keep 164, because each could have 220, but three get about 147. The limit of 1
        // prevents a division by zero.
        _prizes.PictureSize = MathF.Min(_size, _room / Math.Max(best?.Rewards.Count ?? 0, 1));
        // Raising it by half its size keeps the feet at the same height, however small the things
        // become.
        _prizes.At(0, _prizes.PictureSize / 2).SetRewards(best, default);
    }
}

/// <summary>Three offers in a row. Taking the first one opens the next.</summary>
public sealed class OfferRowPopup : PromotionPopupView
{
    private const int Places = 3;
    /// <summary>
    /// The distance from one card's top to the next one's. The move scenario shifts the row by
    /// exactly this much, so the second card ends where the first one was.
    /// </summary>
    private const float Pitch = OfferCard.Height + 26;

    [Template("PromotionRowPopup")]
    public OfferRowPopup()
    {
        // The row starts RoomForMark below the window's top, and the window is placed the same
        // distance above OffersTop. So the first card stands exactly at OffersTop, and the mask
        // doesn't cut off its mark.
        var row = Group(OfferCard.Width, Places * Pitch).Top(OfferCard.RoomForMark);
        // The first one leaves below the picture, not over it.
        var window = Group(PopupWidth, Places * Pitch + OfferCard.RoomForMark, row);
        window.Add(new Mask());
        for (var i = 0; i < Places; i++)
        {
            // Holder and view with the same index belong together, so both lists must grow in
            // step. Only the holders get a place in the row here.
            var holder = new OfferHolderView();
            row.Add(Group(OfferCard.Width, OfferCard.Height).Top(i * Pitch).With(holder));
            _offersHolders.Add(holder);
            _offersView.Add(new OfferCard());
        }
        // Passed to Make after the window, so that collectables lie over the offers and not behind
        // them.
        var collected = Group(0, 0);
        PromotionPanel.Make(
            "SPECIAL OFFER", Market(PromotionPanel.HeaderHeight, Twinkles(700, 200), Carrying("bunny", "gift", 270)),
            PromotionPanel.OffersTop + Places * Pitch + 50, Close, OnInfoClicked, out var panel, out _timer, out infoHolder,
            window.Top(PromotionPanel.OffersTop - OfferCard.RoomForMark), collected)
            .With(this);
        _collectablesView = collected.Add(new CollectablesView());
        // The row must have moved before the base view is told about it. The reset gives no
        // distance and takes a hundredth of a second, so the way back is too short to be noticed.
        _moveOffersScenario = [Shift(row, y: Pitch), Call(OnRootOfferMoved), Call(OnMoveAnimationFinished)];
        _resetOffersScenario = [Shift(row, seconds: 0.01f)];
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("promotionRow")]
    public static PromotionViewData Sample() => SamplePromotions.Row();
}

/// <summary>Any number of offers in a scrollable list, and a bar with prizes for taking many.</summary>
public sealed class OfferListPopup : DynamicPromotionPopupView
{
    /// <summary>
    /// Created in an initializer because the constructor already builds its SceneObject into the
    /// stall.
    /// </summary>
    private readonly BestPrize _best = new(size: 164, room: 440);

    [Template("PromotionListPopup")]
    public OfferListPopup()
    {
        // Three complete cards and the beginning of a fourth. The window and the panel's height
        // both follow from this number. The 250 between OffersTop and the list is the room for the
        // bar, and 50 stays free at the bottom.
        const float seen = 3 * (OfferCard.Height + OfferShelf.Gap) + OfferShelf.Next;
        var (bar, offers, scroll) = (Milestones.Bar(out milestoneProgressBarView), OfferShelf.Offers(), OfferShelf.Window(seen));
        var stall = Beach(
            PromotionPanel.HeaderHeight, PromotionPanel.Standing("parasol", 250, -206, 78),
            PromotionPanel.Filled("marketTable", 520, 152, _best.SceneObject, 32).Bottom(35, 70));
        PromotionPanel.Make(
            "Summer market", stall, PromotionPanel.OffersTop + 250 + seen + 50,
            Close, OnInfoClicked, out var panel, out _timer, out infoHolder,
            bar.Top(PromotionPanel.OffersTop + 90), scroll.Top(PromotionPanel.OffersTop + 250 - OfferShelf.Above))
            .With(this);
        (offersBaseContainer, offerViewProvider, scrollRect, scrollRectArea) = OfferShelf.Put(offers, scroll);
        _collectablesView = CollectablesView.Over(SceneObject);
        entranceDelayMs = 70;
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("promotionList")]
    public static PromotionViewData Sample() => SamplePromotions.List();

    protected override void OnPopupOpen()
    {
        // The prize is chosen at each opening, because the constructor gets no promotion to choose
        // it from.
        base.OnPopupOpen();
        _best.Show(Data);
    }

    /// <summary>
    /// The explanation uses this too, with its own height and figures, so that it plays in the same
    /// place as the popup.
    /// </summary>
    internal static SceneObject Beach(float height, params ReadOnlySpan<SceneObject> parts) => SceneHeader("passCoveSide", height, below: 210, parts);
}

/// <summary>Offers of one kind together, under their name.</summary>
public sealed class OfferGroup : GroupViewBase
{
    private readonly LocalizedText _title;

    public OfferGroup()
    {
        SceneObject offers;
        var group = Column(18, (_title = Label("", LargeInk, 800)).SceneObject, offers = Column(20)).With(this);
        group.Name = nameof(OfferGroup);
        // Both types lead to the same column, so offers and missions of one group stand together
        // under its name and aren't separated by type.
        containers = [new(OfferShelf.Offer, offers), new(OfferShelf.Mission, offers)];
    }

    public override void Initialize(OffersGroup groupData, bool isLastGroup)
    {
        base.Initialize(groupData, isLastGroup);
        _title.SetLocalization(groupData.ID ?? "", groupData.ID ?? "");
    }
}

/// <summary>
/// Shows offers in named groups, with missions on a BasketCard in place of the usual JourneyCard.
/// Nothing stands between the header and the list, so the list needs no extra room below OffersTop.
/// </summary>
public sealed class OfferGroupsPopup : GroupPromotionPopupView<OfferGroup>
{
    private readonly BestPrize _best = new(size: 162, room: 190);

    [Template("PromotionGroupsPopup")]
    public OfferGroupsPopup()
    {
        const float seen = 1260;
        var (offers, scroll) = (OfferShelf.Offers(), OfferShelf.Window(seen));
        PromotionPanel.Make(
            "Two baskets", Meadow(_best.SceneObject), PromotionPanel.OffersTop + seen + 50,
            Close, OnInfoClicked, out var panel, out _timer, out infoHolder,
            scroll.Top(PromotionPanel.OffersTop - OfferShelf.Above))
            .With(this);
        (offersBaseContainer, offerViewProvider, scrollRect, scrollRectArea) = OfferShelf.Put(offers, scroll, new BasketCard());
        // The groups are stacked in the list that scrolls, so its layout sets the gaps between
        // them and its height grows with them.
        groupContainer = offers;
        groupPrefab = new OfferGroup();
        _collectablesView = CollectablesView.Over(SceneObject);
        entranceDelayMs = 70;
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("promotionGroups")]
    public static PromotionViewData Sample() => SamplePromotions.Groups();

    protected override void OnPopupOpen()
    {
        base.OnPopupOpen();
        _best.Show(Data);
    }

    /// <summary>
    /// Pieces must be named here, because this method hides the imported one of the same name. The
    /// prize goes between the back and the front of the larger basket, with its feet 24 below the
    /// middle, so it seems to stick out of it.
    /// </summary>
    private static SceneObject Meadow(SceneObject best) => Pieces.Meadow(PromotionPanel.HeaderHeight,
        Icon("blanket", 700).Bottom(-236),
        PromotionPanel.Standing("foodBasket", 180, -190, 56),
        PromotionPanel.Standing(PromotionPanel.Filled("foodBasket", 250, 250, best, -24), 250, 90, 46));
}

/// <summary>A few days with tasks for each. When a day is completed, a key flies to the next one.</summary>
public sealed class OfferTabsPopup : TabsPromotionPopupView
{
    private readonly AdventureTrail _trail = new();

    [Template("PromotionTabsPopup")]
    public OfferTabsPopup()
    {
        // Two complete missions and the beginning of a third. The 200 between OffersTop and the
        // list is the room for the row of tabs.
        const float seen = 2 * (MissionCard.Height + OfferShelf.Gap) + OfferShelf.Next;
        var (offers, scroll, tabs) = (OfferShelf.Offers(), OfferShelf.Window(seen), Row(18));
        PromotionPanel.Make(
            "Days of adventure", _trail.SceneObject, PromotionPanel.OffersTop + 200 + seen + 50,
            Close, OnInfoClicked, out var panel, out _timer, out infoHolder,
            tabs.Top(PromotionPanel.OffersTop), scroll.Top(PromotionPanel.OffersTop + 200 - OfferShelf.Above))
            .With(this);
        (offersBaseContainer, offerViewProvider, scrollRect, scrollRectArea) = OfferShelf.Put(offers, scroll);
        // Put knows templates for offers and missions only, so the one for tabs is added here. Its
        // parent is the row and not the list, which keeps the tabs in place while the tasks
        // scroll.
        offerViewProvider.offersPoolData.Add(new() { displayType = OfferShelf.Tab, viewTemplate = new TabHead(), parent = tabs });
        _collectablesView = CollectablesView.Over(SceneObject);
        animatingToTargetItemViewPrefab = Key().Get<AnimatingToTargetItemView>();
        entranceDelayMs = 70;
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("promotionTabs")]
    public static PromotionViewData Sample() => SamplePromotions.Tabs();

    protected override void OnPopupOpen()
    {
        base.OnPopupOpen();
        ShowWay();
    }

    protected override void DisplayOfferClaimed(PromotionOfferView view)
    {
        // The base goes first, so that a change it makes to the offers is already in the count.
        base.DisplayOfferClaimed(view);
        ShowWay();
    }

    /// <summary>
    /// Counts from the data each time, so the trail can't drift away from it. With three tasks, one
    /// of them consumed, the trail gets 1 and 3. Tabs are left out because they would make the way
    /// longer than its tasks, and without offers it gets 0 and 0.
    /// </summary>
    private void ShowWay()
    {
        var tasks = (Data.OffersData ?? []).Where(static offer => !offer.IsTab).ToList();
        _trail.Show(tasks.Count(static task => task.IsConsumed), tasks.Count);
    }

    private static SceneObject Key()
    {
        var key = Group(150, 150, Icon("key", 150).SceneObject).With(new AnimatingToTargetItemView());
        key.Name = "TabKey";
        // Refers to this same method, so another key can be built just like this one.
        key.Recipe = Key;
        return key;
    }
}

/// <summary>The views of offers, and where they stand.</summary>
internal static class OfferShelf
{
    /// <summary>
    /// These tie an offer's DisplayType to its template in Put and to its container in OfferGroup,
    /// so all of them must use the same numbers.
    /// </summary>
    public const int Offer = 0, Mission = 1, Tab = 2;

    /// <summary>
    /// The distance between offers, and the visible part of the one after the last complete offer, which must show what it contains.
    /// </summary>
    public const float Gap = 24, Next = 140;

    /// <summary>The distance between the window's top and its offers, so that the first one's mark is visible, too.</summary>
    public const float Above = OfferCard.RoomForMark - 12;

    /// <summary>And so far below them it ends: there the last one's frame isn't faded.</summary>
    private const float Below = 34;

    /// <summary>A little more than the offers have: what sticks to their corners is seen too.</summary>
    private const float Width = OfferCard.Width + 80;

    /// <summary>
    /// Starts without height and grows with its children through FitsHeight, which gives the scroll
    /// view its range. The last padding is 64: 30 of free room, and the 34 by which the window
    /// reaches below the offers.
    /// </summary>
    public static SceneObject Offers()
    {
        var offers = Group(Width, 0);
        offers.Add(new LayoutGroup
        {
            Flow = Flow.Column,
            Gap = new Vector2(Gap),
            Padding = new Margins(0, OfferCard.RoomForMark, 0, 30 + Below),
            ChildAlign = new Vector2(0.5f, 1),
            FitsHeight = true,
        });
        return offers;
    }

    public static SceneObject Window(float height) => Group(Width, Above + height + Below);

    /// <summary>
    /// Joins a list from Offers with a window from Window. The callers take the result apart by
    /// position into fields of their base views, so the order of its four values matters.
    /// </summary>
    public static (SceneObject Offers, OfferViewProvider Provider, ScrollView Scroll, RectTransform Area) Put(
        SceneObject offers, SceneObject scroll, MissionCard? task = null)
    {
        var area = Group(0, 0, offers).Fill();
        // Invisible, but it receives touches, so the list can also be dragged by the gaps between
        // the cards.
        area.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
        area.Add(new Mask());
        var view = area.Add(new ScrollView { Content = Placing.RectOf(offers) });
        // The fading belongs to the window and not to the scrolled list, and comes after the area.
        // So it stays at the bottom edge and lies over the offers that move past.
        scroll.Add(area).Add(Fading(OfferCard.Width).Bottom(0));
        var provider = offers.Add(new OfferViewProvider
        {
            offersPoolData =
            [
                new() { displayType = Offer, viewTemplate = new OfferCard(), parent = offers },
                new() { displayType = Mission, viewTemplate = task ?? new JourneyCard(), parent = offers },
            ],
        });
        return (offers, provider, view, Placing.RectOf(area));
    }
}

/// <summary>Explains with three pictures how a promotion goes, in the place where it happens.</summary>
public sealed class PromotionExplanation : PromotionInfoPopupView
{
    private const float SceneHeight = 400;

    [Template("PromotionInfoPopup")]
    public PromotionExplanation() : this(Market(SceneHeight, Reader("gift"))) { }

    /// <summary>
    /// Only the place differs between the templates; the words, taps and scenarios are the same for
    /// all. The static methods below pass another place and return the popup converted to its scene
    /// object.
    /// </summary>
    private PromotionExplanation(SceneObject place)
    {
        SceneObject panel;
        Screen(
            Shade(),
            panel = HowItWorks(place, OnTapToContinueClicked,
                Explanation("gift", "Take the first offer: it may be free."),
                Explanation("key", "Each one opens what comes after it."),
                Explanation("clock", "Be quick! After the end, only what you have earned is yours.")))
            .With(this);
        // A tap on the explanation also closes it.
        Pressable(panel, "explanation", OnTapToContinueClicked).GivesWay = false;
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Template("PromotionInfoOnTheBeach")]
    public static SceneObject OnTheBeach() => new PromotionExplanation(OfferListPopup.Beach(SceneHeight, Reader("gift")));

    [Template("PromotionInfoInTheMeadow")]
    public static SceneObject InTheMeadow() => new PromotionExplanation(Meadow(SceneHeight, Reader("gift")));

    [Template("PromotionInfoOnTheTrail")]
    public static SceneObject OnTheTrail() => new PromotionExplanation(AdventureTrail.Land(SceneHeight, Reader("gift")));

    [Template("PromotionInfoInTheEvening")]
    public static SceneObject InTheEvening() => new PromotionExplanation(EveningRoad(SceneHeight, Reader("gift")));
}

/// <summary>The way back to a promotion.</summary>
public sealed class PromotionIcon : LobbyIcon
{
    [Template("PromotionIcon")]
    public PromotionIcon() : base("gift", "Offers") { }
}
