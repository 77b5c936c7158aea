using FeatureToggles.Runtime;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Modules.UI.DynamicPopupModule.Scripts.Service;
using Nelvora.Engine.Drawing;
using Nelvora.Game.LiveOps;
using Quillfen.Nelvora.ActionSequencer;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Iap;
using Quillfen.Nelvora.NelvoPassV2.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.Tutorial;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>
/// The popups of one pass, each open only once at a time. Code that waits for a popup continues when it has closed or couldn't open: a pass
/// must end whatever happens to its popups.
/// </summary>
public sealed class SeasonPassPopups(
    INelvoPassBalanceDataProvider balance, IPopupService popups, IActionSequencerService sequencer, IIapService products,
    IConfigDefaultsService toggles, TutorialsDataModel tutorials, ILogger logger)
{
    private const int MaxSupportedRewards = 12;

    private readonly HashSet<IAsset> _displayed = [];
    private NelvoPassRewardsController _rewards = null!;
    private NelvoPassAssets _assets = null!;

    /// <summary>Followed by all of them.</summary>
    public BindableProperty<TimeSpan> TimeLeft { get; } = new();
    public bool IsMainDisplayed => _displayed.Contains(_assets.MainPopup);

    private NelvoPassLiveOpData Data => _rewards.Data;
    private string Id => Data.EventId;
    private string? Price => products.GetInAppModel(Data.Settings.PassOfferSKU)?.price;

    public void Initialize(NelvoPassRewardsController rewards, NelvoPassAssets assets) => (_rewards, _assets) = (rewards, assets);

    /// <summary>Whether the player has yet to learn what a pass is. Until then it opens by itself.</summary>
    public bool IsNewToPlayer =>
        toggles.GetToggle(NelvoPassLiveOpConst.FtueKey)
        && !(Data.EventSubType == NelvoPassLiveOpConst.SeasonalPass && tutorials.IsSeenFtue(Data.EventSubType))
        && Data.State.CurrentAmount == 0;

    /// <summary>Whether the lesson can be given: it ends with claiming the first free reward.</summary>
    private bool IsEligibleForFtue =>
        IsNewToPlayer
        && !_rewards.IsPurchased
        && !_rewards.IsRewardAlreadyClaimed(_rewards.GetMissionReward(0, forPaidPath: false).Id);

    /// <summary>However the player closes it, it leads to the pass itself.</summary>
    public Task ShowEventStartPopup(string source) => ShowNews(_assets.StartPopup, source, NelvoPassAnalyticsType.StartPopupOpened);
    public Task ShowEnd(string source) => ShowNews(_assets.EndPopup, source, NelvoPassAnalyticsType.EndPopupOpened);

    public Task ShowMain(string source) => InTurn(_assets.MainPopup, () =>
    {
        var hasFirstRewards = balance.HasFirstRewards(Id);
        return new NelvoPassMainPopupViewData(Id, source, TimeLeft, Data, _rewards)
        {
            IsPurchased = _rewards.IsPurchased && hasFirstRewards && !balance.IsToBeShown(Id),
            HasRoadToOpen = _rewards.IsPurchased && hasFirstRewards && balance.IsToBeShown(Id),
            Price = Price,
            PerkAssets = OwnPerks,
            FtueAsset = IsEligibleForFtue ? _assets.Ftue : null,
        };
    }, TakeRoadAsShown);

    /// <param name="source">What has opened it.</param>
    /// <param name="claim">Called when the player claims the coins.</param>
    public Task ShowVault(string source, Action claim) => InTurn(
        _assets.VaultPopup,
        () => new NelvoPassVaultPopupViewData(Id, source, TimeLeft, NelvoPassUtils.GetAccumulatedBonusVault(Data)) { Claim = claim });

    /// <param name="source">What has opened it.</param>
    /// <param name="rewards">The rewards to show.</param>
    /// <param name="claim">Called when the player claims them.</param>
    public Task ShowEndEventRewards(string source, List<NelvoPassRewardData> rewards, Action claim) => InTurn(
        _assets.ClaimRewardsPopup,
        () => new NelvoPassEndEventRewardsPopupViewData(
            Id, source, TimeLeft, new([.. Together(rewards.Select(static reward => reward.RewardsData)).Take(MaxSupportedRewards)]))
        {
            Claim = claim,
        });

    /// <summary>Opens at once, in front of everything else.</summary>
    public Task ShowOffer(NelvoPassSourceData sourceData) => AtOnce(
        _assets.OfferPopup,
        new NelvoPassOfferPopupViewData(Id, sourceData.Source, TimeLeft)
        {
            ImpressionSource = sourceData.ImpressionSource,
            Price = Price,
            PerksAssets = OwnPerks,
            Rewards = NelvoPassUtils.GetPaidRewardsForMissionIndex(Data, 0) ?? new([]),
        },
        "NelvoPassOfferPopupViewController");

    /// <param name="source">What has opened it.</param>
    /// <param name="opened">Called once it has opened.</param>
    /// <param name="claim">Called when the player claims what comes with the perks.</param>
    public Task ShowPerksPopup(string source, Action opened, Action claim) => AtOnce(
        _assets.PerksPopup, new NelvoPassPerksPopupViewData(Id, source, TimeLeft, OwnPerks) { Claim = claim },
        "NelvoPassPerksPopupViewController", opened);

    private Dictionary<string, Sprite> OwnPerks =>
        NelvoPassLiveOpConst.Perks.Where(perk => Data.Settings.Perks.Contains(perk) && _assets.Perks.ContainsKey(perk))
            .ToDictionary(static perk => perk, perk => _assets.Perks[perk]);

    /// <summary>A page that opens shows the golden road open, so it needn't open by itself any more.</summary>
    private void TakeRoadAsShown()
    {
        if (balance.IsToBeShown(Id))
            balance.SetEligibleForPurchaseAnimation(Id, false);
    }

    private static List<IGenericRewardData> Together(IEnumerable<GenericRewardsData?> sets) =>
        RewardsUtil.AggregateRewards(RewardsUtil.ExtractGenericRewardData(sets));

    /// <summary>Tells of the pass's beginning or end. Reported when the popup has opened; all others report that themselves.</summary>
    private Task ShowNews(IAsset popup, string source, NelvoPassAnalyticsType openEventAnalyticsType) => InTurn(
        popup, () => new NelvoPassEventPopupViewData(Id, source, TimeLeft),
        () => SignalBus.Get<NelvoPassAnalyticsSignal>().Invoke(new(Id, openEventAnalyticsType, source, "", "")));

    /// <summary>Shows the popup as soon as the lobby shows nothing else, with the data of that moment.</summary>
    /// <param name="popup">The popup to show.</param>
    /// <param name="data">Called when the popup opens.</param>
    /// <param name="opened">Called once it has opened.</param>
    private Task InTurn<T>(IAsset popup, Func<T> data, Action? opened = null) where T : NelvoPassViewData =>
        Once(popup, async () =>
        {
            var over = new TaskCompletionSource();
            var action = new EventPopupAction(Id, Data.Priority ?? NelvoPassLiveOpConst.DefaultPriority, async () =>
            {
                var view = await popups.ShowAsync(popup, data());
                if (view == null)
                    logger.Error($"Can't open popup, {popup}", NelvoPassLiveOpConst.Tag);
                else
                    opened?.Invoke();
                return view;
            });
            action.Completed += _ => over.TrySetResult();
            action.Cancelled += _ => over.TrySetResult();
            sequencer.AddAction(SequenceKind.Lobby, action);
            await over.Task;
        });

    private Task AtOnce<T>(IAsset popup, T data, string controller, Action? opened = null) where T : NelvoPassViewData =>
        Once(popup, async () =>
        {
            try
            {
                if (await popups.ShowAsync(popup, data) is { } view)
                {
                    opened?.Invoke();
                    await view.UntilClosed();
                }
                else
                    logger.Error($"Can't open popup, {popup}", NelvoPassLiveOpConst.Tag);
            }
            catch (Exception error) when (error is not OperationCanceledException)
            {
                // The error is only logged, so that a player who has paid still gets the goods.
                logger.Error($"Error while trying to run {controller}.ShowInternalAsync \n {error}", NelvoPassLiveOpConst.Tag);
            }
        });

    private async Task Once(IAsset popup, Func<Task> show)
    {
        if (!_displayed.Add(popup))
            return;
        try
        {
            await show();
        }
        finally
        {
            _displayed.Remove(popup);
        }
    }
}
