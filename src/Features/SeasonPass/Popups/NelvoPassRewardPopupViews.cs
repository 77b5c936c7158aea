using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>What the buyer has from now on. The rest comes when he closes it.</summary>
public sealed class NelvoPassPerksPopupView : SeasonPassPopupView<NelvoPassPerksPopupViewData>, IPopupDataInitializable<NelvoPassPerksPopupViewData>
{
    private readonly SceneObject _perks;

    [Template("NelvoPassPerksPopup")]
    public NelvoPassPerksPopupView() : base(NelvoPassAnalyticsType.PerksPopupClicked, NelvoPassAnalyticsType.PerksPopupClosed) => Build(
        "Golden Road", 1720, null,
        Header(Orange, 400, Twinkles(700, 260), Icon("crown", 300).At(0, 0)),
        Label("All season long you have:", LargeInk, 880).Top(440),
        _perks = Group(900, 3 * ExplanationHeight).Top(546),
        Button("Claim", () => CloseBy("claim_clicked")).Bottom(64));

    [Sample("passPerks")]
    public static NelvoPassPerksPopupViewData Sample() => new("", "", SamplePass.TimeLeft, SamplePass.Perks);

    public void Initialize(NelvoPassPerksPopupViewData data)
    {
        Take(data);
        _perks.Add(PerkList.Explained(data.PerksSprites).At(0, 0));
    }
}

/// <summary>The vault is opened.</summary>
public sealed class NelvoPassVaultPopupView : SeasonPassPopupView<NelvoPassVaultPopupViewData>, IPopupDataInitializable<NelvoPassVaultPopupViewData>
{
    private readonly LocalizedText _coinText;

    [Template("NelvoPassVaultPopup")]
    public NelvoPassVaultPopupView() : base(NelvoPassAnalyticsType.VaultPopupClicked, NelvoPassAnalyticsType.VaultPopupClosed) => Build(
        "Coin vault", 1290, null,
        SceneHeader(SeasonPassScenery.Picture, 600, SeasonPassScenery.Sky, Twinkles(700, 380)),
        OnStand(580, Icon("coin", 230), _coinText = Label("", Number.At(84), 460)).Top(660),
        Button("Claim", () => CloseBy("claim_clicked")).Bottom(64));

    [Sample("passVaultPopup")]
    public static NelvoPassVaultPopupViewData Sample() => new("", "", SamplePass.TimeLeft, 1200);

    public void Initialize(NelvoPassVaultPopupViewData data)
    {
        Take(data);
        _coinText.SetNonLocalizedText(data.Coins.ToLocalizedIntFormatNumber("N0"));
    }
}

/// <summary>What the player had reached and not fetched when the pass was over.</summary>
public sealed class NelvoPassEndEventRewardsPopupView : SeasonPassPopupView<NelvoPassEndEventRewardsPopupViewData>, IPopupDataInitializable<NelvoPassEndEventRewardsPopupViewData>
{
    private readonly LocalizedText _words;
    private readonly RewardsHolderView _rewards = new(880) { IsAsLargeAsCanBe = true, HasColumns = true };

    [Template("NelvoPassEndEventRewardsPopup")]
    public NelvoPassEndEventRewardsPopupView() : base(NelvoPassAnalyticsType.EndEventRewardsPopupClicked, NelvoPassAnalyticsType.EndEventRewardsPopupClosed) => Build(
        "Season Pass", 1480, null,
        SceneHeader(SeasonPassScenery.Picture, 600, SeasonPassScenery.Sky, Twinkles(700, 260)),
        _words = Label("The season is over. You have reached these, so they are yours:", LargeInk, 860, lines: 2).Top(634),
        Group(880, 430, _rewards.At(0, 0)).Top(776),
        Button("Claim", () => CloseBy("claim_clicked")).Bottom(64));

    [Sample("passRewards")]
    public static NelvoPassEndEventRewardsPopupViewData Sample() => new(
        "", "", SamplePass.TimeLeft, new(RewardsUtil.AggregateRewards(RewardsUtil.ExtractGenericRewardData(SamplePass.Read(0).Config.Missions.Take(12).Select(static mission => mission.FreeRewards)))));

    public void Initialize(NelvoPassEndEventRewardsPopupViewData data)
    {
        Take(data);
        if (data.IsBeforeItsTime)
        {
            const string Words = "You earned it. It's yours!";
            _words.SetLocalization(Words, Words);
        }
        _rewards.SetRewards(data.Rewards, default);
    }
}
