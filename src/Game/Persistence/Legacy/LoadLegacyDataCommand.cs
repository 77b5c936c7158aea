using Modules.NotifyRewardSystem.Scripts;
using Data.DataBaseNS;
using Modules.GoldenTileQuest.Scripts;
using Modules.LegalPermissions.Scripts.TermsAndConditions;
using Modules.LevelChest.Scripts.ImprovedLevelChest.Data;
using Modules.LiveEvent.Scripts;
using Modules.NelvoMaster.Scripts.Data;
using Modules.OnlineOnlyMode;
using Modules.Prebooster;
using Modules.RewardMultiplier;
using Modules.SocialLogin.Scripts;
using Modules.SuperBooster;
using Modules.WelcomeBack.Scripts.Data;
using Nelvora.Game.Ads;
using Nelvora.Game.Analytics;
using Nelvora.Game.Streaks;
using Quillfen.Nelvora.Login;
using Quillfen.Nelvora.PendingRewards.Data;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.Nelvora.States;
using Quillfen.Nelvora.StickyConfiguration;
using Quillfen.Nelvora.VanityIsland.Runtime;

namespace Nelvora.Game.Persistence;

/// <summary>Loads the older models of the player, and saves them with one write.</summary>
public sealed class LoadLegacyDataCommand
{
    private const string OldFormatKey = "Progress";

    /// <summary>The order matters: later models ask earlier ones. Only the marked ones know the format of the first versions.</summary>
    private static readonly (Action<bool> Load, bool Converts)[] Holders =
    [
        (static converts => GameSettingsData.LoadData(converts), true),
        (static converts => LevelOptionsData.LoadData(converts), true),
        (static converts => LifeSystemData.LoadData(converts), true),
        (static converts => PlayerData.LoadData(converts), true),
        (static converts => TestOptionsData.LoadData(converts), true),
        (static converts => VibrationData.LoadData(converts), true),
        (static converts => LevelWinStreakData.LoadData(converts), false),
        (static converts => GeneralLevelWinStreakData.LoadData(converts), false),
        (static converts => RewardedAdsV2Data.LoadData(converts), false),
        (static converts => RewardedAdsV2InLevelData.LoadData(converts), false),
        (static converts => StoreData.LoadData(converts), false),
        (static converts => TimedRewardedButtonsData.LoadData(converts), false),
        (static converts => SessionDurationTrackerData.LoadData(converts), false),
        (static converts => PiggyBankData.LoadData(converts), false),
        (static converts => SocialLoginData.LoadData(converts), false),
        (static converts => SocialLoginConfigData.LoadData(converts), false),
        (static converts => LiveEventCredentialsData.LoadData(converts), false),
        (static converts => LevelHistoryData.LoadData(converts), false),
        (static converts => NelvoMasterLevelOrderGroupsData.LoadData(converts), false),
        (static converts => ImprovedLevelChestData.LoadData(converts), false),
        (static converts => NelvoMasterPlayersBlocksData.LoadData(converts), false),
        (static converts => RewardMultiplierData.LoadData(converts), false),
        (static converts => NotifyRewardSystemData.LoadData(converts), false),
        (static converts => WelcomeBackData.LoadData(converts), false),
        (static converts => TermsAndConditionsData.LoadData(converts), false),
        (static converts => OnlineOnlyConfigData.LoadData(converts), false),
        (static converts => ImprovedCalendricGoldenTileData.LoadData(converts), false),
        (static converts => StickyConfigurationData.LoadData(converts), false),
        (static converts => StatesVersionData.LoadData(converts), false),
        (static converts => PendingAcknowledgmentRewardsData.LoadData(converts), false),
        (static converts => VanityIslandsData.LoadData(converts), false),
        (static converts => ClaimableClientRewardsData.LoadData(converts), false),
        (static converts => AuthStateData.LoadData(converts), false),
        (static converts => BoosterData.LoadData(converts), false),
        (static converts => NewPreboosterData.LoadData(converts), false),
        (static converts => SuperBoosterData.LoadData(converts), false),
    ];

    public void Execute() => BaseData.SaveTogether(static () =>
    {
        var hasOldFormat = LegacyKeyValueStore.GetInt(OldFormatKey, 0) > 0;
        foreach (var (load, converts) in Holders)
            load(converts && hasOldFormat);
        if (hasOldFormat)
            LegacyKeyValueStore.DeleteKey(OldFormatKey);
    });
}
