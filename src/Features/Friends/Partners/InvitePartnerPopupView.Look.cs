/*
 * Builds the partners popup: a header, a timer, a row of level titles, a scrolling list of
 * partners below it and the invite button at the bottom. The constructor creates the tree and
 * hands its parts to the fields with which the popup works later, such as the list as the
 * container for partners. The row of titles starts empty and is filled in InitializeOffers, where
 * the levels are known. LevelTitleView is one cell of that row.
 */
using Nelvora.Engine;
using Nelvora.Engine.Views;
using Nelvora.Game.Lobby.Tutorials.Flows;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Widgets;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.InvitePartner.Runtime;

public sealed partial class InvitePartnerPopupView
{
    /// <summary>
    /// PartnersTop is 658 + 90 - 24 = 724, so the list begins 24 above the lower edge of the title
    /// card, which ends at 748. Seen is the height of the visible part, two partners with their
    /// gaps; further ones are reached by scrolling.
    /// </summary>
    private const float HeaderHeight = 440, TitlesTop = 658,
        PartnersTop = TitlesTop + LevelTitleView.Height - 24, Seen = 2 * (PartnerView.Height + Gap), Gap = 20;
    /// <summary>
    /// The display type under which the pool in the constructor offers PartnerPrize as its
    /// template.
    /// </summary>
    private const int Mission = 1;

    private readonly SceneObject _titles = Row(PartnerPrize.Gap);

    [Template("InvitePartnerPopup")]
    public InvitePartnerPopupView()
    {
        SceneObject panel, partners = Group(PartnerView.Width, 0), scroll = Group(PartnerView.Width, Seen, partners);
        // The list starts with height 0 and grows with its partners through FitsHeight, while the
        // scroll area around it keeps the height Seen.
        partners.Add(new LayoutGroup { Flow = Flow.Column, Gap = new Vector2(Gap), ChildAlign = new Vector2(0.5f, 1), FitsHeight = true });
        // Invisible, but a raycast target, so a drag that starts in the gap between two partners
        // still reaches the scroll area.
        scroll.Add(new Image { Tint = Color.Clear, RaycastTarget = true });
        scroll.Add(new Mask());
        Screen(
            Shade(),
            panel = Popup(ForFree, "Better together", PartnersTop + Seen + 266, Close,
                EveningRoad(
                    HeaderHeight, Sitting("cat", 270, -165), OnPath(Icon("foodBasket", 150)),
                    Icon("heart", 88).At(0, 46), Sitting("panda", 270, 165))
                    .Add(IconButton("info", OnInfoClicked, Blue, 112).SceneObject.Corner(Vector2.UnitY, 34, 72)),
                _timer = Timer(320, TimeFormatterKind.LegacyDurationFormatter).Top(HeaderHeight - 30),
                Label("PARTNERS_HOW", LargeInk, 850, lines: 2).Top(HeaderHeight + 44),
                scroll.Top(PartnersTop),
                // Joined to the partners, as the head of their table.
                Card(Violet, PartnerView.Width, LevelTitleView.Height,
                    Label("Friends", Words.At(42).On(Violet), PartnerView.PlaceWidth - 16).At(PartnerView.PlaceMiddle, 3),
                    _titles.At(PartnerView.PrizesMiddle, 3)).Top(TitlesTop),
                Button("Invite friends", OnInviteFriendsClicked).Bottom(64)),
            infoHolder = Group(0, 0).Fill())
            .With(this);
        // Steps 3 and 5 both point at the list and step 4 at the level titles, so the scroll area
        // carries two ids.
        scroll.Add(new TutorialObject(TutorialIdMap.InvitePartnerFtueStep3));
        _titles.Add(new TutorialObject(TutorialIdMap.InvitePartnerFtueStep4));
        scroll.Add(new TutorialObject(TutorialIdMap.InvitePartnerFtueStep5));
        scrollRect = scroll.Add(new ScrollView { Content = Placing.RectOf(partners) });
        scrollRectArea = Placing.RectOf(scroll);
        offerViewProvider = partners.Add(
            new OfferViewProvider { offersPoolData = [new() { displayType = Mission, viewTemplate = new PartnerPrize(), parent = partners }] });
        offersBaseContainer = partners;
        groupContainer = partners;
        groupPrefab = new PartnerView();
        _collectablesView = CollectablesView.Over(SceneObject);
        entranceDelayMs = 50;
        // Opening animates the panel alone, while hiding fades the whole popup.
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Sample("partnersNobodyYet")]
    public static PromotionViewData NobodyYet() => SamplePartners.Event("", "");

    [Sample("partners")]
    public static SceneObject OnePartner() => SamplePartners.Open("", "Mimi");

    [Sample("partnersOneHasGone")]
    public static SceneObject OneHasGone() => SamplePartners.Open("Otto", "-");

    /// <summary>For the gallery, which has no friends and sets the partners' names itself.</summary>
    internal IEnumerable<PartnerView> Partners => _groups;
}

/// <summary>A level at which each partner brings something. It stands above the prizes.</summary>
public sealed class LevelTitleView : Component
{
    public const float Height = 90;

    public LevelTitleView(int level)
    {
        Group(PartnerPrize.Width, Height, Words = Label("LEVEL_NUMBER", Pieces.Words.At(42).On(Violet), PartnerPrize.Width - 16).At(0, 0)).With(this);
        // Sets the same key again, now with the level as an argument for the text.
        Words.SetLocalization(Words.LocalizedKey, Words.LocalizedKey, level);
    }

    public LocalizedText Words { get; }
}
