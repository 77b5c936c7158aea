/*
 * Builds the stages of an island from its store config and sells their items. After construction,
 * InitializeViewData must fill the sections before a click can find an item; UpdateViewData later
 * brings in changed prices, rewards and progress, and DeInitialize ends the listening. A purchase
 * runs from OnPurchaseClicked through payment, item and stage to the prizes, as one saved step.
 * The saved data decides what is affordable and built, while the view data mirrors it for the
 * views and must be put back by hand when a purchase is undone.
 */
using Data.DataBaseNS;
using Modules.Gift.Scripts;
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.CollectedRewards.Runtime;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Quillfen.Nelvora.VanityIsland.Runtime;

/// <summary>Sells what there is to build, and knows what stands.</summary>
public sealed class VanityIslandProgressionController : IVanityIslandProgression
{
    private readonly Listeners _signals = new();
    private readonly IVanityIslandData _data;
    private readonly VanityIslandViewData _viewData;
    private readonly VanityIslandLiveOpConfig _config;
    private readonly VanityIslandTokensController _tokensController;
    private readonly IGenericRewardsDataFlowHandler _rewardsDataFlowHandler;
    private readonly VanityIslandPrizes _prizes;
    private readonly Func<string, IAsset> _getIslandItemAsset;

    public VanityIslandProgressionController(
        IVanityIslandData data, VanityIslandViewData viewData, VanityIslandLiveOpConfig config, VanityIslandTokensController tokensController,
        IGenericRewardsDataFlowHandler rewardsDataFlowHandler, VanityIslandPrizes prizes, Func<string, IAsset> getIslandItemAsset)
    {
        _data = data;
        _viewData = viewData;
        _config = config;
        _tokensController = tokensController;
        _rewardsDataFlowHandler = rewardsDataFlowHandler;
        _prizes = prizes;
        _getIslandItemAsset = getIslandItemAsset;
        _signals.Listen<VanityIslandItemPurchaseClickedSignal>(OnPurchaseClicked);
        _signals.Listen<VanityIslandSectionClaimRewardsPlayedSignal>(SectionClaimedAnimationPlayed);
    }

    public int GetCurrentSection() => _viewData.CurrentSection;

    /// <summary>
    /// Makes a section for each number up to the highest stage, so products in stages 1 and 3 give
    /// three sections, the second one empty and thus complete. The config needs at least one
    /// product, as Max throws on none. Call it once: a second call would subscribe to the tokens
    /// again, and DeInitialize removes one subscription.
    /// </summary>
    public void InitializeViewData()
    {
        var store = _config.Store!;
        _viewData.Sections = [.. Enumerable.Range(1, store.Products.Max(static product => product.Stage)).Select(stage => SectionOf(store, stage))];
        // A product below stage 1 would belong to no section and could never be bought.
        if (store.Products.Any(static product => product.Stage < 1))
            throw new InvalidOperationException($"stages are counted from 1, also in the island {_viewData.Id}");
        _viewData.Tokens.ValueChanged += OnTokensChanged;
        UpdateBadgeIndicator();
    }

    public void DeInitialize()
    {
        _signals.End();
        _viewData.Tokens.ValueChanged -= OnTokensChanged;
    }

    /// <summary>Prices and rewards may have changed, and another device may have built something.</summary>
    public void UpdateViewData()
    {
        foreach (var product in _config.Store!.Products)
        {
            // Stage 1 is at index 0. Products whose stage or name has no match in the sections are
            // passed over, because sections aren't rebuilt here.
            if (_viewData.Sections.ElementAtOrDefault(product.Stage - 1)?.Items.Find(item => item.Name == product.ItemName) is { } item)
                item.Price.Value = product.Price;
        }
        foreach (var (index, reward) in (_config.Store.StageRewards ?? []).Index())
            _viewData.Sections.ElementAtOrDefault(index)?.Reward = reward;
        // Goes only from unbuilt to built, so nothing that stands on the screen is taken away.
        foreach (var item in _viewData.Items.Where(item => !item.Completed.Value && _data.IsIslandItemCompleted(item.Name)))
            item.Completed.Value = true;
        // Has to follow the items, since IsBuilt reads their flags. The stage signals aren't sent
        // and no prize is paid here.
        foreach (var section in _viewData.Sections.Where(static section => !section.Completed.Value && section.IsBuilt))
            section.Completed.Value = true;
        UpdateBadgeIndicator();
    }

    /// <summary>
    /// Items are ordered by Index, whatever their order in the config. StageRewards may be absent
    /// as a whole, but if present it needs an entry for each stage made here.
    /// </summary>
    private VanityIslandSectionViewData SectionOf(VanityIslandStoreConfig store, int stage)
    {
        var items = store.Products.Where(product => product.Stage == stage)
            .OrderBy(static product => product.Index)
            .Select(product => new VanityIslandItemViewData(
                product.Index, product.ItemName, product.Price, _data.IsIslandItemCompleted(product.ItemName), _getIslandItemAsset(product.ItemName)))
            .ToList();
        return new(store.StageRewards?[stage - 1], items, items.TrueForAll(static item => item.Completed.Value));
    }

    private void OnPurchaseClicked(string itemName)
    {
        if (_viewData.Sections.Find(section => section.Items.Exists(item => item.Name == itemName)) is not { } section
            || Array.Find(_config.Store!.Products, product => product.ItemName == itemName) is not { } product)
            return;
        var item = section.Items.Find(item => item.Name == itemName)!;
        // An item that is already built can't be bought again.
        if (item.Completed.Value || _data.IsIslandItemCompleted(itemName))
            return;
        // Compares with the saved tokens, not the shown ones. With 120 saved and 30 still on their
        // way, 90 are shown, and a price of 100 can be paid.
        if (_data.Tokens >= product.Price)
        {
            BaseData.SaveOrUndo(() => ProcessItemPurchaseComplete(section, item, product));
            return;
        }
        SignalBus.Get<VanityIslandOutOfTokensSignal>().Invoke(_viewData, item);
        SignalBus.Get<OutOfVanityTokensTriggerSignal>().Invoke();
    }

    /// <summary>The tokens, the thing and what it completes are kept together: nothing that is shown later is needed for the prizes.</summary>
    private void ProcessItemPurchaseComplete(VanityIslandSectionViewData section, VanityIslandItemViewData item, VanityIslandProductConfig product)
    {
        // Undoing the save doesn't reach the view data, so its flags are reset here and the shown
        // tokens are read again from the saved ones. It is registered before the first change, to
        // cover a failure in any later step.
        PlayerPrefs.Current.IfUndone(() =>
        {
            item.Completed.Value = section.Completed.Value = false;
            _tokensController.UpdateViewData();
        });
        // Also empties the queue of tokens on their way, so the screen shows the exact rest: 120
        // less 100 gives 20.
        _tokensController.SetTokens(_data.Tokens - product.Price);
        SignalBus.Get<VanityIslandSpentTokensSignal>().Invoke(_viewData.Id, product.Price);
        CompleteIslandItem(section, item);
        SignalBus.Get<VanityIslandItemPurchaseFinishedSignal>().Invoke((product.ItemName, true));
        // Comes last because it looks for finished stages by the flags set just above. It goes
        // through the whole island and skips what was already claimed.
        _prizes.PayOwed();
    }

    /// <summary>
    /// The flag is set before the signal, so listeners count this item as built. The badge is
    /// judged again at the end, when a finished stage has already given way to the next.
    /// </summary>
    private void CompleteIslandItem(VanityIslandSectionViewData section, VanityIslandItemViewData item)
    {
        item.Completed.Value = true;
        _data.CompleteIslandItem(item.Name);
        SignalBus.Get<VanityIslandItemPlacedSignal>().Invoke(_viewData, item);
        if (section.IsBuilt)
            CompleteSection(section);
        UpdateBadgeIndicator();
    }

    private void CompleteSection(VanityIslandSectionViewData section)
    {
        section.Completed.Value = true;
        var index = _viewData.Sections.IndexOf(section);
        SignalBus.Get<VanityIslandStageCompletedSignal>().Invoke(new(_viewData, section, index));
        // The last stage has no successor: of three stages, index 1 starts the one at index 2, and
        // index 2 starts none.
        if (index < _viewData.Sections.Count - 1)
            SignalBus.Get<VanityIslandStageStartedSignal>().Invoke(_viewData, _viewData.Sections[index + 1]);
    }

    /// <summary>The player has the reward since the stage's last thing was built.</summary>
    private void SectionClaimedAnimationPlayed(VanityIslandSectionViewData section)
    {
        // Only plays the claim; the payment itself was made by PayOwed during the purchase. A
        // stage without a reward has nothing to play.
        if (section.Reward?.Rewards is not { } rewards)
            return;
        _rewardsDataFlowHandler.PlayRewardsClaim(rewards, _prizes.PayloadFor(InventoryUpdateReason.VanityStageCompleted), claimChestSilently: false)
            .Forget();
    }

    /// <summary>
    /// The argument is the shown number and is ignored, as the badge goes by the saved one.
    /// </summary>
    private void OnTokensChanged(long tokens) => UpdateBadgeIndicator();

    /// <summary>
    /// Looks only at the first unfinished stage. With 100 tokens, unbuilt items at 80 and 120 turn
    /// the badge on, and one at 120 alone leaves it off. When all stages are complete, Find gives
    /// null and the badge is off.
    /// </summary>
    private void UpdateBadgeIndicator() => _viewData.BadgeIndicatorEnabled.Value =
        _viewData.Sections.Find(static section => !section.Completed.Value)
            ?.Items.Exists(item => !item.Completed.Value && item.Price.Value <= _data.Tokens) == true;
}
