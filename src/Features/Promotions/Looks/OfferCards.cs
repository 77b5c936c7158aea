/*
 * Draws the rows and tabs that promotions are made of: offers with a price, missions with
 * progress, and the heads of days or stages. Each constructor builds the scene and then fills
 * fields of its base class with the parts and with scenarios. The base classes pick the scenario
 * by state, so the cards themselves hardly hold any logic. OfferCard also lends its veil, its
 * entrance for reused cards and its claim ending to MissionCard. UpdateView adapts a card to the
 * data it has just received.
 */
using Nelvora.Engine.Drawing;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using UI;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Promotions.Looks;

/// <summary>A row with what an offer brings, and its price.</summary>
public sealed class OfferCard : PromotionOfferView
{
    public const float Width = 890, Height = 310, RoomForMark = 32;

    /// <summary>
    /// Measured from the card's centre, the plate reaches from -413 to 97 and the button from 130
    /// to 414, which leaves about 32 at both edges and between them. With points on show, the
    /// button covers -112 to 4 in height and the points 16 to 100, so they don't touch.
    /// </summary>
    private const float ButtonWidth = 284, ButtonHeight = 116, ButtonPlace = 272, PlateWidth = 510, PrizeSize = 196, PointsAbove = 58;

    private readonly RewardsHolderView _rewards = new();
    private readonly SceneObject _payment;
    private readonly Text _price;

    public OfferCard()
    {
        // These parts are assigned within the layout below, because the scenarios and base fields
        // after it need them one by one.
        SceneObject veil, check, button, best;
        LocalizedText price = ButtonLabel(Green, ButtonWidth, ButtonHeight), count, sale;
        var points = Card(Gold, 210, 84, Row(4, Icon("star", 72), count = Hugging(Label("", Ink.At(54), 0), 110)).At(0, 0));
        var card = Card(Cream, Width, Height,
            // An offer with more than usual looks like the best one in the store.
            best = Treasure(Width + 20, Height + 20, (sale = Tag("", 250, Red, 62)).Whole.At(ButtonPlace, Height / 2 + 6)).At(0, 0).Off(),
            Card(Gold, PlateWidth, Height - 64, _rewards.At(0, 0)).At(PlateWidth / 2 + 32 - Width / 2, 0),
            _payment = Group(ButtonWidth, ButtonHeight,
                button = Button(price, OnPurchaseClicked, Green, ButtonWidth, ButtonHeight), check = Icon("check", 120).SceneObject.Off()),
            points.At(ButtonPlace, PointsAbove),
            veil = Veil(Width, Height)).With(this);
        _price = price.SceneObject.Get<Text>()!;
        // Sitting on the veil, this component is switched on and off together with it, so the
        // states only need to show or hide the veil. It has to be created after the button, whose
        // sprite it remembers.
        veil.Add(new Quieting(button.Get<Image>()!, _price));
        _rewardsHolder = _rewards;
        _rewardsCollectionAnchor = _rewards.SceneObject;
        _purchaseButton = new(button.Get<Button>()!, price, withBuyText: true);
        milestoneContainer = points;
        milestonePointsText = count.SceneObject.Get<Text>();
        _discountText = sale;
        // The discount text is a tag on the treasure frame, so showing its container brings up the
        // frame and the tag together.
        _discountTextContainer = best;
        milestonePointsPrefix = "+";
        _lockedOfferClicked = [Wiggle(card, 2.5f)];
        // The veil lies over the button and takes its taps. They go to the same handler, and a
        // locked offer answers with the wiggle above.
        Pressable(veil, "locked", OnPurchaseClicked);
        // The card is made invisible ahead of its entrance, which then fades it in while it pops.
        // An entrance without the fade would leave it unseen.
        preEntranceScenario = [Fade(card, 0, 0.01f)];
        entranceScenario = [Meanwhile(Fade(card, 1)), Pop(card)];
        idleEntranceScenario = [Reappear(card)];
        _stateToScenario.AddRange(States(card, veil, check, button, OnClaimAnimationFinished));
    }

    /// <summary>Prizes fill their plate: several share its width, one alone has its amount beside it.</summary>
    public override void UpdateView()
    {
        // Missing data counts as no rewards. The division below is then by zero in floating point,
        // which gives infinity, and Min settles on 196.
        var places = Data?.Rewards?.Rewards.Count ?? 0;
        // Several pictures take at most 80% of the plate, which is 408. Two stay at 196, since 204
        // each would fit, and three shrink to 136.
        var size = places == 1 ? 190 : MathF.Min(PrizeSize, PlateWidth * 0.8f / places);
        // What is left is split evenly between the pictures and at both ends. For three at 136
        // that is (510 - 408) / 4 = 25.5.
        var gap = (PlateWidth - places * size) / (places + 1);
        _rewards.PictureSize = size;
        // The holder takes the gap as a share of the picture size, here 25.5 / 136 = 0.1875, so
        // the size must be settled first.
        _rewards.Gap = gap / size;
        _rewards.HasAmountsBeside = places == 1;
        _rewards.At(0, places == 1 ? 0 : 10);
        // Milestone points need the upper half of the column, so the button moves down to -54.
        // Without points, or without data, it is centred.
        _payment.At(ButtonPlace, Data?.MilestonePoints > 0 ? -PointsAbove + 4 : 0);
        // "Free" isn't larger than "Buy" with a price, since they are below each other.
        _price.Style = _price.Style.At(Data?.PaymentData.PaymentKind == OfferPaymentKind.Real ? 66 : 48);
        // The base class comes last, so that it fills the rewards with the size and gap set above.
        base.UpdateView();
    }

    /// <summary>A lock. What the offer brings keeps its colours.</summary>
    internal static SceneObject Veil(float width, float height) =>
        Group(width, height, Icon("lock", 86).SceneObject.At(width / 2 - 50, height / 2 - 80)).Off();

    /// <summary>Whoever leaves a tab before all its offers have come in leaves some of them invisible, and the next tab uses them again.</summary>
    internal static BaseCommand Reappear(SceneObject card) => Fade(card, 1, 0.01f, from: 1);

    /// <summary>The check mark appears, and then the next offer may follow.</summary>
    internal static BaseCommand[] Taken(SceneObject check, Action onClaimed) => [Pop(check), Pause(0.4f), Call(onClaimed)];

    /// <summary>The states from locked to open to claimed.</summary>
    internal static List<OfferViewScenario> States(SceneObject card, SceneObject veil, SceneObject check, SceneObject button, Action onClaimed) =>
    [
        new(PromotionOfferViewState.IdleLocked, [Hide(check), Show(button, veil)]),
        new(PromotionOfferViewState.IdleUnlocked, [Hide(check, veil), Show(button)]),
        new(PromotionOfferViewState.IdleClaimable, [Hide(check, veil), Show(button)]),
        new(PromotionOfferViewState.IdleClaimed, [Hide(button, veil), Show(check)]),
        new(PromotionOfferViewState.Unlocked, [Hide(veil), Pulse(card, 1.06f)]),
        new(PromotionOfferViewState.Claimable, [Hide(veil), Pulse(card, 1.06f), Pulse(button)]),
        new(PromotionOfferViewState.UnlockToClaimable, [Pulse(button)]),
        new(PromotionOfferViewState.Claimed, [Hide(button), Show(check), .. Taken(check, onClaimed)]),
    ];

    /// <summary>While an offer is locked, its price is flat, so that it doesn't look like a button.</summary>
    private sealed class Quieting(Image face, Text price) : Component
    {
        /// <summary>
        /// Read once at creation, while the button still has its open look, so that unlocking can
        /// bring that back.
        /// </summary>
        private readonly Sprite? _open = face.Sprite;

        /// <summary>
        /// Only the look changes. The size is kept, because UpdateView chooses it by the kind of
        /// payment and may run before or after this.
        /// </summary>
        protected override void OnEnable()
        {
            face.Sprite = Surfaces.Card(Violet, 37);
            price.Style = Words.On(Violet).At(price.Style.Size);
        }
        protected override void OnDisable()
        {
            face.Sprite = _open;
            price.Style = ButtonWords.On(Green).At(price.Style.Size);
        }
    }
}

/// <summary>A task as a picture of its own, how far the player is, and at the end of that way what it brings.</summary>
public abstract class MissionCard : PromotionMissionView
{
    public const float Height = 300;

    /// <summary>
    /// The constructor shows the first picture at once, so a subclass must pass at least one.
    /// </summary>
    private readonly string[] _pictures;
    private readonly Image _picture;

    /// <param name="pictures">Pictures for tasks that have none in the event's data, in order.</param>
    protected MissionCard(params string[] pictures)
    {
        // The row is split in three from the centre: the picture ends at -188, the way runs from
        // -184 to 220, and the prize plate from 221 to 429, which is 16 short of the card's edge.
        // The bar and the button share one place on the way, so a state may show only one of them.
        const float way = 404, wayButton = way - 30, wayPlace = 18, prize = 325, prizeWidth = 208;
        SceneObject veil, check, button, points, key, bar;
        LocalizedText price = ButtonLabel(Green, wayButton, 112), count;
        var rewards = new RewardsHolderView { PictureSize = 92 };
        _pictures = pictures;
        var card = Card(Cream, OfferCard.Width, Height,
            _picture = Icon(pictures[0], 244).At(-310, 0),
            _missionDescriptionText = Label("", LargeInk.At(54), way - 16, align: -1, lines: 2).At(wayPlace, 68),
            bar = CountingBar(wayButton, 66, out _slider).At(wayPlace, -68),
            Card(
                Gold, prizeWidth, Height - 44,
                Column(10, rewards.SceneObject, points = Row(4, Icon("star", 60).SceneObject, count = Hugging(Label("", Ink.At(44), 0), 100)))
                    .At(0, 0))
                .At(prize, 0),
            button = Button(price, OnPurchaseClicked, Green, wayButton, 112).SceneObject.At(wayPlace, -68),
            check = Icon("check", 84).SceneObject.At(prize + prizeWidth / 2 - 32, Height / 2 - 46).Off(),
            key = Group(0, 0).At(prize, 0),
            veil = OfferCard.Veil(OfferCard.Width, Height)).With(this);
        _rewardsHolder = rewards;
        _rewardsCollectionAnchor = rewards.SceneObject;
        // An empty group above the prize marks where the unlock animation goes.
        _unlockAnimationItemHolder = key;
        _purchaseButton = new(button.Get<Button>()!, price);
        milestoneContainer = points;
        milestonePointsText = count.SceneObject.Get<Text>();
        // Pictures from the event's data are loaded into the same image that holds the built-in
        // one. With _hideOnInit off, the image isn't hidden while nothing has been loaded.
        _missionIconAsync = _picture.SceneObject.Add(new AsyncImage { _hideOnInit = false });
        milestonePointsPrefix = "+";
        _lockedOfferClicked = [Wiggle(card, 2.5f)];
        ReleaseBlockScenario = [Pulse(card, 1.05f)];
        Pressable(veil, "locked", OnPurchaseClicked);
        // The bar can be tapped as well, since it stands where the button would be until the task
        // is done.
        Pressable(bar, "progress", OnPurchaseClicked);
        preEntranceScenario = [Fade(card, 0, 0.01f)];
        entranceScenario = [Meanwhile(Fade(card, 1)), Pop(card)];
        idleEntranceScenario = [OfferCard.Reappear(card)];
        // There is no button until the task is done. Then it replaces the bar, which says until then that something is missing.
        _stateToScenario.AddRange(
        [
            new(PromotionOfferViewState.IdleLocked, [Hide(check, button), Show(bar, veil)]),
            new(PromotionOfferViewState.IdleUnlocked, [Hide(check, veil, button), Show(bar)]),
            new(PromotionOfferViewState.IdleClaimable, [Hide(check, veil, bar), Show(button)]),
            new(PromotionOfferViewState.IdleClaimed, [Hide(button, veil), Show(bar, check)]),
            new(PromotionOfferViewState.Unlocked, [Hide(veil, button), Show(bar), Pulse(card, 1.06f)]),
            new(PromotionOfferViewState.Claimable, [Hide(veil, bar), Show(button), Pop(button)]),
            new(PromotionOfferViewState.UnlockToClaimable, [Hide(bar), Show(button), Pop(button)]),
            new(PromotionOfferViewState.Claimed, [Hide(button), Show(bar, check), .. OfferCard.Taken(check, OnClaimAnimationFinished)]),
        ]);
    }

    public override void UpdateView()
    {
        // The base class goes first here, so that the built-in picture is set after it and isn't
        // overwritten.
        base.UpdateView();
        // The pattern matches only if there is data with a mission whose icon is null. No data, no
        // mission or an icon of its own all end the method here.
        if (Data is not { MissionData.Icon: null } offer)
            return;
        // The remainder starts the list again when there are more tasks than pictures. With ten
        // pictures, index 12 gives picture 2, the third one.
        _picture.Sprite = Picture(_pictures[offer.OfferIndex % _pictures.Length]);
        // A single reward has room to be larger.
        _rewardsHolder?.Transform.LocalScale = new(offer.Rewards?.Rewards.Count > 1 ? 1 : 1.5f);
    }
}

/// <summary>A station of a journey.</summary>
public sealed class JourneyCard() : MissionCard(
    "cardBackpack", "cardTrailMap", "cardCanoe", "cardMushroom", "cardTreetop",
    "cardLantern", "cardCozyTent", "cardCompass", "cardRainbow", "cardCampfire");

/// <summary>Something for a basket.</summary>
public sealed class BasketCard()
    : MissionCard("cardAppleBasket", "cardHoney", "cardJamToast", "cardDonut", "cardOrangeJuice", "cardPancakes", "cardTeaParty", "cardIceCream");

/// <summary>The head of a day or a stage.</summary>
public sealed class TabHead : PromotionTabMissionView
{
    // Three fill the row.
    private const float Width = 284, Height = 164;

    /// <summary>
    /// The lock and the check mark share one corner and start hidden, as do the light and the
    /// badge. The scenarios below bring them up, and each one touches only its own parts, so
    /// selection, lock, badge and completion can change independently.
    /// </summary>
    public TabHead()
    {
        // The badge is the parent of its count label. Hiding only the label would leave an empty
        // badge behind.
        SceneObject light, lockPicture, check, badge;
        LocalizedText title, number, count;
        var head = Card(Violet, Width, Height,
            light = Card(Gold, Width, Height).At(0, 0).Off(),
            (title = Label("Stage", Number.On(Violet).At(50), Width - 40)).At(0, 42).SceneObject,
            (number = Label("{0}", Number.On(Violet).At(86), Width - 40)).At(0, -24).SceneObject,
            lockPicture = Icon("lock", 80).SceneObject.At(96, -40).Off(),
            check = Icon("check", 80).SceneObject.At(96, -40).Off(),
            badge = (count = Badge("{0}", 62)).SceneObject.Parent!.At(Width / 2 - 14, Height / 2 - 14).Off()).With(this);
        Pressable(head, "tab", OnPurchaseClicked);
        tabTitleTexts.Add(title);
        tabNumberTexts.Add(number);
        claimableOffersCountText = count;
        _unlockAnimationItemHolder = head;
        tabDayTitleKey = "Day";
        tabHourTitleKey = "Hour";
        // The text turns dark on the gold light and goes back to the violet style without it. Call
        // delays the change until the scenario plays.
        selected = [Show(light), Call(() => Write(Ink)), Pulse(head, 1.05f)];
        unselected = [Hide(light), Call(() => Write(Number.On(Violet)))];
        // The idle versions set a state without movement, and the others add a Pop for a change
        // that the player should notice.
        idleLocked = [Show(lockPicture)];
        idleUnlocked = [Hide(lockPicture)];
        unlocked = [Hide(lockPicture), Pop(head)];
        idleExclamationMarkOn = [Show(badge)];
        idleExclamationMarkOff = [Hide(badge)];
        exclamationMarkOn = [Show(badge), Pop(badge)];
        exclamationMarkOff = [Hide(badge)];
        completed = [Show(check), Pop(check)];
        completeOnIdle = [Show(check)];
        completeOffIdle = [Hide(check)];

        // Both styles are set together with their own sizes, 50 and 86, since the style passed in
        // may carry another one.
        void Write(TextStyle style) => (title.SceneObject.Get<Text>()!.Style, number.SceneObject.Get<Text>()!.Style) = (style.At(50), style.At(86));
    }
}
