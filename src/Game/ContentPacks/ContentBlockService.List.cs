/*
 * Builds and maintains the list of the player's packs, with the state and the prize of each.
 * GetContentBlocksData decides on each call: it rebuilds through InitContentBlockData if the
 * configuration is another list or Progress has fallen, and adapts the list through MoveOn if
 * Progress has grown. Prizes come from the additional configuration, which may arrive before or
 * after the list is built, so both events lead to PopulateRewards. States are also stored in
 * progress, where Claimable means that the player has been told of the prize.
 */
using Data.DataBaseNS;
using Levels;
using Newtonsoft.Json;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.ContentPacks;

/// <summary>The list of the collection's page.</summary>
public sealed partial class ContentBlockService
{
    private List<ContentBlockViewData> _blocks = [];
    private ContentBlockViewData? _current;
    private List<CollectionScreenContentPackData>? _computedFrom;
    /// <summary>
    /// _nextIndex is the place of _current in _blocks, so the two must be set together.
    /// _computedProgress is the Progress that the list was last brought up to.
    /// </summary>
    private int _nextIndex, _computedProgress = -1;
    private bool _isInitialized, _hasMastersEntry;

    public bool CollectionRewardsEnabled => toggles.GetToggle("collection_rewards");

    private bool ArePrizesKnown => additional.AdditionalGameConfig != null;

    public int GetNextIndex() => _nextIndex;
    public void UpdatePack() => SignalBus.Get<EGTPackUpdateSignal>().Invoke();
    public bool GetCollectionRewardIndicatorStatus() => CollectionRewardsEnabled && progress.GetNotificationStatus();

    /// <summary>
    /// Counts the stored states and not the list, so a prize is included only after NotifyOfPrize
    /// has stored it.
    /// </summary>
    public int GetUnclaimedCollectionRewardsCount() =>
        CollectionRewardsEnabled
            ? progress.GetAllBlocksProgress().Values.Count(static block => block.BlockStatus == nameof(ContentBlockState.Claimable))
            : 0;

    public List<ContentBlockViewData> GetContentBlocksData()
    {
        if (!_isInitialized)
        {
            logger.Error("ContentBlockService is not initialized. Cannot update content blocks data.", nameof(ContentBlockService));
            return _blocks = [];
        }
        // Compares references, not contents: packs returns the same list object until it loads the
        // configuration anew.
        if (Progress < _computedProgress || _computedFrom != packs.ContentPacksConfig)
            InitContentBlockData();
        else if (Progress > _computedProgress)
            MoveOn();
        return _blocks;
    }

    private void InitContentBlockData()
    {
        _blocks = [];
        _current = null;
        _computedProgress = Progress;
        _computedFrom = packs.ContentPacksConfig;
        _hasMastersEntry = false;
        var currentId = CurrentConfiguration?.name;
        // The order of the steps makes the order of the list: the masters' entry, the coming soon
        // entry, then the packs from last to first. At the end of the content currentId is null,
        // so no pack takes _current away from the masters' entry.
        if (IsEndOfContent && packs.ThereIsFutureContent)
            AddMastersEntry();
        if (SpecialEntry(ContentBlocksModel.ComingSoonText, ContentBlockState.ComingSoon) is { } comingSoon)
            _blocks.Add(comingSoon);
        var available = packs.AvailableBlocks;
        // StateOf may store a state for each pack, and each of these writes saves; here they are
        // put together.
        BaseData.SaveTogether(() =>
        {
            for (var i = available.Count - 1; i >= 0; i--)
            {
                if (!IsSpecial(available[i]))
                    Add(available[i], i + 1 < available.Count ? available[i + 1].fromLevel : 0, currentId);
            }
        });
        _isInitialized = true;
        PopulateRewards();
    }

    /// <summary>Null when the player has finished all packs.</summary>
    private CollectionScreenContentPackData? CurrentConfiguration =>
        IsEndOfContent ? null : packs.AvailableBlocks.FindLast(static pack => pack.fromLevel <= Progress);

    /// <summary>
    /// With packs from levels 50 and 120 and the player at 63, the first one gets Target 70 and
    /// Progress 13.
    /// </summary>
    private void Add(CollectionScreenContentPackData pack, int nextLevel, string? currentId)
    {
        var block = new ContentBlockViewData
        {
            Id = pack.name,
            Sticker = ContentPackStickers.Of(pack),
            Scenery = ContentBlockBackgroundController.NameOf(pack.BackgroundAssetRef),
            UnlockLevel = pack.fromLevel,
            NextBlockUnlockLevel = nextLevel,
            Target = nextLevel - pack.fromLevel,
            Progress = Progress - pack.fromLevel,
            State = StateOf(pack, currentId),
        };
        _blocks.Add(block);
        if (block.State == ContentBlockState.Current)
        {
            _current = block;
            _nextIndex = _blocks.Count - 1;
        }
    }

    private ContentBlockState StateOf(CollectionScreenContentPackData pack, string? currentId)
    {
        var known = progress.GetBlockProgress(pack.name)?.BlockStatus;
        // The order of the cases matters. A pack that was passed is Claimable if its stored state
        // is anything but Unlocked, for example Current from the time the player was in it;
        // without a stored state it is Unlocked. PopulateRewards takes Claimable back if there
        // turns out to be no prize. At the end of the content, a pack to come from level 120 is
        // Locked for a player at 120, since it isn't the current one and the comparison includes
        // equality.
        var state = pack.name == currentId ? ContentBlockState.Current
            : Progress <= pack.fromLevel ? ContentBlockState.Locked
            : CollectionRewardsEnabled && known is not (null or nameof(ContentBlockState.Unlocked)) ? ContentBlockState.Claimable
            : ContentBlockState.Unlocked;
        // Stored only once its prize is known, since the player is told then.
        if (state != ContentBlockState.Claimable)
            progress.UpdateBlockStatus(pack.name, $"{state}");
        return state;
    }

    private void AddMastersEntry()
    {
        if (SpecialEntry(ContentBlocksModel.HoleMasterText, ContentBlockState.HoleMaster) is not { } entry)
            return;
        _blocks.Insert(0, entry);
        _current = entry;
        _nextIndex = 0;
        _hasMastersEntry = true;
    }

    private ContentBlockViewData? SpecialEntry(string id, ContentBlockState state)
    {
        // Searches the whole configuration and not AvailableBlocks, so the entry is found even if
        // its level lies beyond the released content.
        if (packs.ContentPacksConfig.Find(pack => pack.name == id) is { } pack)
            return new() { Id = id, Sticker = ContentPackStickers.Of(pack), State = state, Progress = Progress, UnlockLevel = pack.fromLevel };
        logger.Error($"{id} content block is not config view to client maybe corrupted", nameof(ContentBlockService));
        return null;
    }

    /// <summary>The list stands, and the player has won something since.</summary>
    private void MoveOn()
    {
        var addsMasters = IsEndOfContent && packs.ThereIsFutureContent && !_hasMastersEntry;
        // No current configuration means that the end is reached: the player moves to the coming
        // soon entry, and if more content is to come, the masters' entry then takes over as the
        // current one.
        if (addsMasters || _current == null || Progress >= _current.UnlockLevel)
            ChangeCurrent(CurrentConfiguration?.name ?? ContentBlocksModel.ComingSoonText, addsMasters);
        if (_current != null)
        {
            progress.UpdateBlockStatus(_current.Id, $"{_current.State}");
            _current.Progress = Progress - _current.UnlockLevel;
        }
        _computedProgress = Progress;
    }

    private void ChangeCurrent(string id, bool addsMasters)
    {
        // A pack that was never announced can't be entered.
        if (_blocks.FindIndex(block => block.Id == id) is not (>= 0 and var index))
            return;
        if (_current is { State: not ContentBlockState.ComingSoon } left)
        {
            // If the pack turns out to have no prize, its state is corrected as soon as the prizes are known.
            var mayHavePrize = left.Rewards != null || !ArePrizesKnown;
            // Also runs when the player only advances within the same pack. Then left.Id equals
            // id, so the pack becomes Unlocked here, Current again below, and MoveOn stores that
            // last state. Without the comparison of the ids, a prize would be offered before the
            // pack is finished.
            left.State = left.Id != id && CollectionRewardsEnabled && mayHavePrize ? ContentBlockState.Claimable : ContentBlockState.Unlocked;
            // A Claimable pack whose prizes aren't known yet falls through both branches and isn't
            // stored; PopulateRewards settles it later.
            if (left is { State: ContentBlockState.Claimable, Rewards: not null })
                NotifyOfPrize(left.Id);
            else if (left.State == ContentBlockState.Unlocked)
                progress.UpdateBlockStatus(left.Id, nameof(ContentBlockState.Unlocked));
        }
        _current = _blocks[index];
        _nextIndex = index;
        if (addsMasters)
            AddMastersEntry();
        else if (_current.State != ContentBlockState.ComingSoon)
            _current.State = ContentBlockState.Current;
    }

    private void OnAdditionalConfig()
    {
        // If there is no list yet, nothing is lost: InitContentBlockData calls PopulateRewards
        // itself.
        if (_isInitialized)
            PopulateRewards();
    }

    private void PopulateRewards()
    {
        if (!CollectionRewardsEnabled || !ArePrizesKnown)
            return;
        foreach (var block in _blocks.Where(static block => block.State is not (ContentBlockState.ComingSoon or ContentBlockState.HoleMaster)))
        {
            // Filled in for packs of every remaining state, because ChangeCurrent needs the
            // current pack's Rewards at the moment the player leaves it.
            block.Rewards = RewardsOf(block.Id);
            if (block.State != ContentBlockState.Claimable)
                continue;
            if (block.Rewards != null)
            {
                NotifyOfPrize(block.Id);
                continue;
            }
            block.State = ContentBlockState.Unlocked;
            progress.UpdateBlockStatus(block.Id, nameof(ContentBlockState.Unlocked));
        }
    }

    private GenericRewardsData? RewardsOf(string pack) =>
        additional.AdditionalGameConfig?.ContentPacksRewards?.Find(entry => entry.Name == pack)?.Rewards is { } rewards
            ? JsonConvert.DeserializeObject<GenericRewardsData>(rewards.ToString(Formatting.None), new GenericRewardsJsonConverter())
            : null;

    private void OnClaimed(string pack)
    {
        if (_blocks.Find(block => block.Id == pack) is { } block)
            block.State = ContentBlockState.Unlocked;
        // Stored even if the pack isn't listed. StateOf reads Unlocked at the next rebuild and so
        // doesn't offer the prize again.
        progress.UpdateBlockStatus(pack, nameof(ContentBlockState.Unlocked));
    }

    /// <summary>Once for each pack.</summary>
    private void NotifyOfPrize(string pack)
    {
        // The stored state is the mark that the player has been told. StateOf therefore leaves
        // Claimable unstored: if it wrote it, this check would suppress the signal.
        if (progress.GetBlockProgress(pack)?.BlockStatus == nameof(ContentBlockState.Claimable))
            return;
        progress.UpdateBlockStatus(pack, nameof(ContentBlockState.Claimable));
        progress.SetNotificationStatus(true);
        SignalBus.Get<CollectionNotificationUpdateSignal>().Invoke(true);
    }
}
