/*
 * Three popups that present what the player gets: the perks of the golden road, the coins of the
 * vault, and the rewards left when a pass ended. None has a close button, so the way on is the
 * button that calls Claim. Each Initialize first gives its data and its own "opened" event to
 * Take, then fills the parts that the constructor left empty. Only the last one also changes its
 * size, because its number of rewards varies.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Shows the advantages that the buyer has from now on. Closing it leads to the other rewards.</summary>
public sealed class NelvoPassPerksPopupView : SeasonPassPopupView<NelvoPassPerksPopupViewData>, IPopupDataInitializable<NelvoPassPerksPopupViewData>
{
    /// <summary>
    /// Has no height of its own. It marks the line, 260 above the button's place, on which the
    /// perks stand.
    /// </summary>
    private readonly SceneObject _perks;

    [Template("NelvoPassPerksPopup")]
    public NelvoPassPerksPopupView() : base(NelvoPassAnalyticsType.PerksPopupClicked, NelvoPassAnalyticsType.PerksPopupClosed) => BuildMoment(
        FeastTitle("Golden Road", EventLooks.GoldenRoad).Whole,
        _perks = Group(PopupWidth, 0, Glow(1500).At(0, 900)).Bottom(FeastButton + 260),
        close: null,
        FeastMessageAbove("All season long you have:").Whole, Twinkles(900, 700).At(0, 300),
        Button("Claim", Claim).Bottom(FeastButton));

    [Sample("passPerks")]
    public static NelvoPassPerksPopupViewData Sample() => new("", "", SamplePass.TimeLeft, SamplePass.Perks);

    public void Initialize(NelvoPassPerksPopupViewData data)
    {
        Take(data, NelvoPassAnalyticsType.PerksPopupOpened);
        // Set on the group's lower edge, so taller stands grow upwards and keep clear of the
        // button.
        _perks.Add(PerkList.OnStands(data.PerksSprites).Bottom(0));
    }
}

/// <summary>The vault is opened.</summary>
public sealed class NelvoPassVaultPopupView : SeasonPassPopupView<NelvoPassVaultPopupViewData>, IPopupDataInitializable<NelvoPassVaultPopupViewData>
{
    /// <summary>
    /// Built empty, since the sum is known only in Initialize.
    /// </summary>
    private readonly LocalizedText _coinText;

    [Template("NelvoPassVaultPopup")]
    public NelvoPassVaultPopupView() : base(NelvoPassAnalyticsType.VaultPopupClicked, NelvoPassAnalyticsType.VaultPopupClosed) => BuildMoment(
        "Coin vault", SeasonPassScenery.Treasure(760), close: null,
        Row(24, Icon("coin", 230), _coinText = Hugging(Label("", Number.At(220), 0), 760)).At(0, 440),
        Button("Claim", Claim).Bottom(FeastButton));

    [Sample("passVaultPopup")]
    public static NelvoPassVaultPopupViewData Sample() => new("", "", SamplePass.TimeLeft, 1200);

    public void Initialize(NelvoPassVaultPopupViewData data)
    {
        Take(data, NelvoPassAnalyticsType.VaultPopupOpened);
        // A plain number without translation: 1200 coins read "1200".
        _coinText.SetNonLocalizedText($"{data.Coins}");
    }
}

/// <summary>Shows the rewards that were earned but not claimed when the pass ended.</summary>
public sealed class NelvoPassEndEventRewardsPopupView
    : SeasonPassPopupView<NelvoPassEndEventRewardsPopupViewData>, IPopupDataInitializable<NelvoPassEndEventRewardsPopupViewData>
{
    /// <summary>
    /// The space above and below the rewards within their card, the top of the card, and the room
    /// under it for the button.
    /// </summary>
    private const float AroundRewards = 40, PrizesTop = 784, BelowPrizes = 300;

    private readonly LocalizedText _words;
    private readonly SceneObject _panel, _prizes;
    private readonly RewardsHolderView _rewards = new(880) { IsAsLargeAsCanBe = true, HasColumns = true, Gap = 0.4f };

    /// <summary>
    /// The heights given here, 784 + 300 for the panel and 200 for the card, are provisional.
    /// Initialize sets both anew.
    /// </summary>
    [Template("NelvoPassEndEventRewardsPopup")]
    public NelvoPassEndEventRewardsPopupView()
        : base(NelvoPassAnalyticsType.EndEventRewardsPopupClicked, NelvoPassAnalyticsType.EndEventRewardsPopupClosed) =>
        _panel = Build(
            "Season Pass", PrizesTop + BelowPrizes, close: null,
            SceneHeader(SeasonPassScenery.Picture, 600, SeasonPassScenery.Sky, Twinkles(700, 260)),
            _words = Label("The season is over. You have reached these, so they are yours:", LargeInk, 860, lines: 2).Top(634),
            _prizes = Card(Gold, 880, 200, _rewards.Top(AroundRewards)).Top(PrizesTop),
            Button("Claim", Claim).Bottom(64));

    /// <summary>
    /// Adds up the free rewards of the first twelve missions, so that the sample has more than one
    /// mission's worth to lay out.
    /// </summary>
    [Sample("passRewards")]
    public static NelvoPassEndEventRewardsPopupViewData Sample() => new(
        "", "", SamplePass.TimeLeft,
        new(RewardsUtil.AggregateRewards(
            RewardsUtil.ExtractGenericRewardData(SamplePass.Read(0).Config.Missions.Take(12).Select(static mission => mission.FreeRewards)))));

    public void Initialize(NelvoPassEndEventRewardsPopupViewData data)
    {
        Take(data, NelvoPassAnalyticsType.EndEventRewardsPopupOpened);
        // The constructor's words say that the season is over, which would be wrong here, so they
        // are replaced. The sentence serves as both key and text.
        if (data.IsBeforeItsTime)
        {
            const string Words = "You earned it. It's yours!";
            _words.SetLocalization(Words, Words);
        }
        // Must come before RowsHeight is read, as the height depends on the rewards set here.
        _rewards.SetRewards(data.Rewards, default);
        // Rows 420 high give a card of 420 + 2 * 40 = 500 and a panel of 784 + 500 + 300 = 1584.
        var height = _rewards.RowsHeight + 2 * AroundRewards;
        Placing.RectOf(_prizes).SizeDelta = new(880, height);
        // Grows with the card, so the button at the bottom keeps its distance from the rewards.
        Placing.RectOf(_panel).SizeDelta = new(PopupWidth, PrizesTop + height + BelowPrizes);
    }
}
