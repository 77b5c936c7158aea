/*
 * Shows a partner's row: a card for the friend and the prizes along a path. PartnerView builds all
 * three kinds of card once, and Initialize switches on the one that fits the group's type, then
 * fills in the friend's data. PartnerPrize builds the parts of one prize and gives its base class
 * scenarios for the offer's states, which switch these parts on or off and animate them. Inject
 * has to run before Initialize, which asks the friends service about active partners.
 */
using Nelvora.Game.Credentials.Players;
using Nelvora.Game.Friends;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.InvitePartner.Runtime;

/// <summary>A partner, or a free place, and the path with the prizes for this friend.</summary>
public sealed class PartnerView : GroupViewBase
{
    public const float Width = 900, Height = 416;

    /// <summary>The middle of the prizes, from the row's own.</summary>
    internal const float PrizesMiddle = 126;

    /// <summary>The friend's card.</summary>
    internal const float PlaceWidth = 240, PlaceMiddle = -316;

    /// <summary>
    /// Key under which the constructor hands the prize row to the base class's containers.
    /// </summary>
    private const int Mission = 1;

    private readonly AvatarDisplayer profileAvatar = new(140);
    private readonly LocalizedText levelText, nameText;
    private readonly SceneObject activePartnerHolder, futurePartnerHolder, removedPartnerHolder;
    private ILogger _logger = null!;
    private IFriendsService _friendsService = null!;

    public PartnerView()
    {
        SceneObject prizes;
        Group(Width, Height,
            Layer(Picture("partnerLand"), Width, Height), Layer(Picture("partnerPath"), 600, 92).Top(280, PrizesMiddle),
            activePartnerHolder = Place(profileAvatar.Top(88), nameText = Above(""), levelText = Beside("LEVEL_NUMBER", lines: 1)),
            futurePartnerHolder = Place(IconButton("plus", OnInviteFriendsClicked, Green, 140).Top(88), Above("A place for a friend")),
            removedPartnerHolder = Place(
                Card(Grey, 132, 132, Icon("team", 94).At(0, 0)).Top(92), Above("friends_leaderboard_friend"), Beside("Has left the game")),
            prizes = Row(PartnerPrize.Gap).At(PrizesMiddle, 0))
            .With(this);
        SceneObject.Name = nameof(PartnerView);
        containers = [new(Mission, prizes)];
    }

    [Inject]
    public void Inject(ILogger logger, IFriendsService friendsService) => (_logger, _friendsService) = (logger, friendsService);

    public override void Initialize(OffersGroup groupData, bool isLastGroup)
    {
        base.Initialize(groupData, isLastGroup);
        // The group's type is compared with three constants, so a type that matches none leaves
        // the path without a card.
        activePartnerHolder.Active = groupData.Type == InvitePartnerConstants.ActivePartnerType;
        futurePartnerHolder.Active = groupData.Type == InvitePartnerConstants.FuturePartnerType;
        removedPartnerHolder.Active = groupData.Type == InvitePartnerConstants.RemovedPartnerType;
        if (!activePartnerHolder.Active)
        {
            // Only an active partner needs data from the friends service. The row is switched on
            // again because an earlier Initialize may have hidden it after a failed lookup.
            SceneObject.Active = true;
            return;
        }
        levelText.SetLocalization(levelText.LocalizedKey, levelText.LocalizedKey, groupData.Progress);
        // A friend without a profile counts as not found, since Show reads the profile without a
        // check.
        if (_friendsService.TryGetFriend(groupData.ID, out var friend) && friend.Profile != null)
        {
            Show(friend);
            return;
        }
        _logger.Error(
            $"Failed to get partner data from friends service, partner will not display. hash: {groupData.ID}",
            InvitePartnerConstants.InvitePartnerTag);
        SceneObject.Active = false;
    }

    /// <summary>
    /// Needs a friend with a profile. The samples call it directly, after Initialize, so it also
    /// has to switch on a row that a failed lookup has hidden.
    /// </summary>
    internal void Show(FriendDataModel friend)
    {
        SceneObject.Active = true;
        profileAvatar.Initialize(friend.Profile!.UserInternalAvatar, friend.Profile.FrameIndex, friend.Profile.SocialAvatarUrl);
        friend.ShowNameIn(nameText);
    }

    /// <summary>Places parts on a card at the beginning of the path.</summary>
    private static SceneObject Place(params ReadOnlySpan<SceneObject> parts) => Card(Cream, PlaceWidth, Height - 48, parts).At(PlaceMiddle + 6, 0);

    /// <summary>
    /// The text is 28 narrower than the card, so it has 240 - 28 = 212.
    /// </summary>
    private static LocalizedText Above(string text) => Label(text, Ink.At(50), PlaceWidth - 28).Top(20);
    private static LocalizedText Beside(string text, int lines = 2) => Label(text, Ink.At(50), PlaceWidth - 28, lines: lines).Top(242);
    private static void OnInviteFriendsClicked() => SignalBus.Get<PromotionInviteFriendsSignal>().Invoke("plus_sign");
}

/// <summary>The prize for a level that a partner reaches. It stands on the path.</summary>
public sealed class PartnerPrize : PromotionMissionView
{
    /// <summary>
    /// Three prizes take 3 * 206 + 2 * 4 = 626. Around PrizesMiddle, 126, they begin at 126 - 313 =
    /// -187, just right of the friend's card, whose edge is at -316 + 6 + 120 = -190. A wider prize
    /// or gap would run into the card.
    /// </summary>
    public const float Width = 206, Gap = 4;

    private const float Size = 215, Pedestal = 250;

    /// <summary>The text for amounts, which are on the wood below the prize.</summary>
    private static readonly RewardTextAttributes Amount = new()
    {
        IsOverrideRewardTextAttributes = true,
        RewardTextLocalYPos = -49,
        RewardTextMaxFontSize = 27,
        RewardTextRectWidth = 104,
        RewardTextRectHeight = 40,
    };

    public PartnerPrize()
    {
        SceneObject check, button, glow, lost;
        var rewards = new RewardsHolderView { PictureSize = Size, Attributes = Amount };
        var prize = Group(Width, PartnerView.Height,
            // Says that the partner isn't there yet, until the button covers it.
            Pressable(Layer(Picture("partnerStone"), 204, 119), "stone", OnPurchaseClicked).Top(Pedestal),
            glow = Glow(350).Top(-6).SceneObject.Off(), rewards.Top(108),
            // Covers the amount.
            button = Button("Collect", OnPurchaseClicked, Green, Width, 112).Top(Pedestal + 14).SceneObject.Off(),
            lost = Card(Grey, 100, 100, Icon("close", 60).At(0, 0)).Top(142).Off(),
            check = Icon("check", 76).Top(84, 66).SceneObject.Off()).With(this);
        // The amounts are in front of a picture.
        prize.Add(new Ground());
        // The reward costs nothing, so its price stays hidden.
        var price = Label("", Ink, 0);
        prize.Add(price.SceneObject.Off());
        _purchaseButton = new(button.Get<Button>()!, price);
        _rewardsHolder = rewards;
        _rewardsCollectionAnchor = rewards.SceneObject;
        groupDeletedScenario = [Hide(rewards), Show(lost)];
        // Makes the prize invisible, and entranceScenario brings it back, so the two have to stay
        // a pair.
        preEntranceScenario = [Fade(prize, 0, 0.01f)];
        entranceScenario = [Meanwhile(Fade(prize, 1)), Pop(prize)];
        // Idle states go straight to their final look, while Claimable, UnlockToClaimable and
        // Claimed add a pop. Each scenario sets the button and the glow itself, whatever state
        // came before. Claimed calls OnClaimAnimationFinished last, after a pause of 0.4, so that
        // the check is seen before the base class goes on.
        _stateToScenario.AddRange(
        [
            new(PromotionOfferViewState.IdleLocked, [Hide(check), Offer(false)]),
            new(PromotionOfferViewState.IdleUnlocked, [Hide(check), Offer(false)]),
            new(PromotionOfferViewState.Unlocked, [Hide(check), Offer(false)]),
            new(PromotionOfferViewState.IdleClaimable, [Hide(check), Offer(true)]),
            new(PromotionOfferViewState.Claimable, [Offer(true), Pop(button)]),
            new(PromotionOfferViewState.UnlockToClaimable, [Offer(true), Pop(button)]),
            new(PromotionOfferViewState.IdleClaimed, [Offer(false), Show(check)]),
            new(PromotionOfferViewState.Claimed, [Offer(false), Show(check), Pop(check), Pause(0.4f), Call(OnClaimAnimationFinished)]),
        ]);

        // Button and glow change together, and only when the command runs. Setting them directly
        // would do it while the list above is being built.
        BaseCommand Offer(bool isThere) => Call(() => (button.Active, glow.Active) = (isThere, isThere));
    }
}
