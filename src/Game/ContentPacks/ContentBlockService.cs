using Core.Signal;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Levels;
using Modules.ContentBlocks.Signals;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.LiveOps.Runtime.Modules.LiveOps.Runtime.Signals;
using Quillfen.Nelvora.OfflineMode;
using Quillfen.Nelvora.TriggerResolver.Signals;

namespace Nelvora.Game.ContentPacks;

/// <summary>The player's collection of packs, with what has been earned in it.</summary>
public interface IContentBlockCollection
{
    /// <summary>Listed from the newest to the oldest. Empty before the player is known.</summary>
    List<ContentBlockViewData> GetContentBlocksData();

    /// <summary>The place in the list where the player is.</summary>
    int GetNextIndex();
    void UpdatePack();
    int GetUnclaimedCollectionRewardsCount();
    bool GetCollectionRewardIndicatorStatus();
}

/// <summary>Knows in which pack of levels the player is, and what comes after the last.</summary>
public sealed partial class ContentBlockService(
    IContentPacksDataController packs, ContentBlocksDataModel progress, IAdditionalConfigurationResolver additional, IConfigDefaultsService toggles,
    IOfflineService offline, Lazy<ILevelRecoveryModeStateProvider> recovery, ILogger logger)
    : GameService, IContentBlockService, IContentBlockCollection
{
    private static int Progress => PlayerData.Progress;

    /// <summary>All released levels are won: the masters' rounds follow.</summary>
    public bool IsEndOfContent => Progress >= packs.MaxContentPackLevel;
    public bool IsEligibleToEnterEGT => IsEndOfContent && PlayerData.Round == -1;
    public bool IsAlreadyEnteredEGT => IsEndOfContent && PlayerData.Round >= 0;
    public int LevelsRemainingUntilEGT => Math.Max(packs.MaxContentPackLevel - Math.Max(Progress, 0), 0);

    /// <summary>After the last pack, the player stays in its scenery.</summary>
    public CollectionScreenContentPackData? CurrentBlock
    {
        get
        {
            var available = packs.AvailableBlocks.FindAll(static pack => !IsSpecial(pack));
            return available.FindLast(static pack => pack.fromLevel <= Progress) ?? available.LastOrDefault();
        }
    }

    public override Task InitializeAsync()
    {
        progress.Initialize();
        Listen<AppLoadedSignal>(TryQuitEGT);
        Listen<OnAuthenticationFinishedSignal>(InitContentBlockData);
        Listen<AdditionalConfigReceivedSignal>(OnAdditionalConfig);
        Listen<EGTPackUpdateSignal>(InitContentBlockData);
        Listen<ContentPackRewardClaimedSignal>(OnClaimed);
        // The game never sends this one.
        Listen<NelvoMasterBlockUpdatedSignal>((bool _) => InitContentBlockData());
        return Task.CompletedTask;
    }

    public void EnterEGT()
    {
        if (offline.RefuseOffline(FloatingMessageType.EnteringToEGT))
            return;
        PlayerData.Round = 0;
        SignalBus.Get<UpdateLiveOpsSignal>().Invoke();
        SignalBus.Get<EnterEGTSignal>().Invoke();
    }

    /// <summary>New levels end the masters mode. An interrupted level of the other mode can still be finished.</summary>
    public void TryQuitEGT()
    {
        if (PlayerData.Round < 0)
            return;
        var stays = IsEndOfContent && (Progress < packs.MaxLevelInVersion || packs.ThereIsFutureContent || recovery.Value.IsSnapshotLoaded);
        if (!stays)
            PlayerData.Round = -1;
    }

    private static bool IsSpecial(CollectionScreenContentPackData pack) =>
        pack.name is ContentBlocksModel.ComingSoonText or ContentBlocksModel.HoleMasterText;
}

/// <summary>Two entries of the packs that are no packs: they announce something.</summary>
public static class ContentBlocksModel
{
    public const string ComingSoonText = "Coming soon", HoleMasterText = "Hole Master";
}
