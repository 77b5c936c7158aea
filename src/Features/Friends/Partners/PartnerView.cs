using System.Numerics;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Containers;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Friends;
using Nelvora.Game.Lobby.Players;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.InvitePartner.Runtime;

/// <summary>One partner, or a place for one, with the prizes that come by him.</summary>
public sealed class PartnerView : GroupViewBase
{
    public const float Width = 900, Height = 364;

    /// <summary>From the middle of the view.</summary>
    public const float PrizesMiddle = 126;

    private const int Mission = 1;

    private readonly AvatarDisplayer profileAvatar = new(132);
    private readonly LocalizedText levelText, nameText;
    private readonly SceneObject activePartnerHolder, futurePartnerHolder, removedPartnerHolder;
    private ILogger? _logger;
    private IFriendsService? _friendsService;

    public PartnerView()
    {
        SceneObject prizes;
        Card(Cream, Width, Height,
            Group(230, Height,
                activePartnerHolder = Group(230, Height, profileAvatar.Top(52), nameText = Label("", Ink, 220).Top(192), levelText = Label("LEVEL_NUMBER", Ink, 220).Top(246)),
                futurePartnerHolder = Group(230, Height, IconButton("plus", OnInviteFriendsClicked, Green, 140).Top(50), Label("A place for a friend", SmallInk, 210, lines: 2).Top(202)),
                removedPartnerHolder = Group(230, Height, Card(Grey, 132, 132, Icon("team", 92).At(0, 0)).Top(54), Label("Has left the game", SmallInk, 210, lines: 2).Top(202))).Left(14),
            prizes = Row(PartnerPrize.Gap).At(PrizesMiddle, 0))
            .With(this);
        SceneObject.Name = nameof(PartnerView);
        containers = [new(Mission, prizes)];
    }

    [Inject]
    public void Inject(ILogger? logger = null, IFriendsService? friendsService = null) => (_logger, _friendsService) = (logger, friendsService);

    public override void Initialize(OffersGroup groupData, bool isLastGroup)
    {
        base.Initialize(groupData, isLastGroup);
        activePartnerHolder.Active = groupData.Type == InvitePartnerConstants.ActivePartnerType;
        futurePartnerHolder.Active = groupData.Type == InvitePartnerConstants.FuturePartnerType;
        removedPartnerHolder.Active = groupData.Type == InvitePartnerConstants.RemovedPartnerType;
        if (!activePartnerHolder.Active)
        {
            SceneObject.Active = true;
            return;
        }
        levelText.SetLocalization(levelText.LocalizedKey, levelText.LocalizedKey, groupData.Progress);
        if (_friendsService?.TryGetFriend(groupData.ID, out var friend) == true && friend.Profile != null)
        {
            Show(friend);
            return;
        }
        _logger?.Error($"Failed to get partner data from friends service, partner will not display. hash: {groupData.ID}", InvitePartnerConstants.InvitePartnerTag);
        SceneObject.Active = false;
    }

    internal void Show(FriendDataModel friend)
    {
        SceneObject.Active = true;
        profileAvatar.Initialize(friend.Profile!.UserInternalAvatar, friend.Profile.FrameIndex, friend.Profile.SocialAvatarUrl);
        friend.ShowNameIn(nameText);
    }

    private static void OnInviteFriendsClicked() => SignalBus.Get<PromotionInviteFriendsSignal>().Invoke("plus_sign");
}

/// <summary>What a partner brings at one level.</summary>
public sealed class PartnerPrize : PromotionMissionView
{
    public const float Width = 196, Gap = 14;

    private const float Height = 332, ButtonHeight = 100;

    public PartnerPrize()
    {
        SceneObject check, button, glow;
        var rewards = new RewardsHolderView { PictureSize = 184 };
        var card = Card(Sky, Width, Height,
            glow = Card(Gold, Width, Height).At(0, 0).Off(),
            rewards.At(0, 4),
            button = Button("Collect", OnPurchaseClicked, Green, Width - 24, ButtonHeight).Bottom(12).SceneObject.Off(),
            check = Icon("check", 72).Corner(Vector2.One, -6, -6).SceneObject.Off()).With(this);
        // It costs nothing, so that need not be told.
        var price = Label("", Ink, 0);
        card.Add(price.SceneObject.Off());
        _purchaseButton = new(button.Get<Button>()!, price);
        (_rewardsHolder, _rewardsCollectionAnchor, groupDeletedScenario) = (rewards, rewards.SceneObject, [Fade(rewards, 0.35f, 0)]);
        (preEntranceScenario, entranceScenario) = ([Fade(card, 0, 0.01f)], [Meanwhile(Fade(card, 1)), Pop(card)]);
        _stateToScenario.AddRange(
        [
            new(PromotionOfferViewState.IdleLocked, [Hide(check), Offer(false)]), new(PromotionOfferViewState.IdleUnlocked, [Hide(check), Offer(false)]),
            new(PromotionOfferViewState.Unlocked, [Hide(check), Offer(false)]), new(PromotionOfferViewState.IdleClaimable, [Hide(check), Offer(true)]),
            new(PromotionOfferViewState.Claimable, [Offer(true), Pop(button)]), new(PromotionOfferViewState.UnlockToClaimable, [Offer(true), Pop(button)]),
            new(PromotionOfferViewState.IdleClaimed, [Offer(false), Show(check)]),
            new(PromotionOfferViewState.Claimed, [Offer(false), Show(check), Pop(check), Wait(0.4f), Call(OnClaimAnimationFinished)]),
        ]);

        // The prize makes room for its button.
        BaseCommand Offer(bool isThere) => Call(() =>
        {
            button.Active = glow.Active = isThere;
            rewards.At(0, isThere ? 58 : 4).Transform.LocalScale = new(isThere ? 0.82f : 1);
        });
    }
}
