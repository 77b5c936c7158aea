/*
 * Two independent links between the backend and older static data. One hands the downloaded
 * configuration, together with the defaults, to the models that keep it. The other goes the
 * opposite way and copies the player's current state into the segmentation object that it is
 * given.
 */
using Core.NewInitializationFlow;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Modules.Booster.Scripts;
using Modules.LegalPermissions.Scripts;
using Modules.LevelChest.Scripts.ImprovedLevelChest.Data;
using Modules.LiveEvent.Scripts;
using Modules.OnlineOnlyMode;
using Modules.SocialLogin.Scripts;
using Nelvora.Core.Foundation;
using Nelvora.Game.Boosters;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Configuration;

namespace Nelvora.Game.StartUp;

/// <summary>Values that older models keep for the next start.</summary>
public sealed class ConfigurationHolders(IProfanityWordsProvider forbiddenNames) : IConfigurationHolder
{
    public void InitializeConfig(GameConfig config, IConfigDefaultsService defaults)
    {
        OnlineOnlyConfigData.InitializeConfig(defaults);
        ImprovedLevelChestConfigData.InitializeConfig(config, defaults);
        QZLogConfigData.InitializeConfig(defaults);
        // A missing link anywhere in this path passes null on instead of throwing, so the word
        // list's provider is called even when the configuration names no file.
        forbiddenNames.InitializeConfig(config.ClientFiles?.ProfanityData?.Url);
    }
}

/// <summary>Provides the player's progress and possessions, by which the backend groups players.</summary>
public sealed class GlobalSegmentationDataProvider(IBoosterInventoryService inventory) : IProfileSegmentationDataProvider
{
    public void UpdateSegmentationObject(ProfileSegmentationData segmentation)
    {
        segmentation.AdvertisingId = LegalPermissionsUtil.CachedAdvertisingIdentifier;
        segmentation.IsInNelvoMasters = PlayerData.NelvoMasterJoined();
        // Unlike the line above, this comes from a stored flag and not from the present
        // membership; a device without the flag reports false.
        segmentation.HasEverBeenInNelvoMasters = LegacyKeyValueStore.GetBool("IsInNelvoMasterEver", false);
        segmentation.DeviceLanguage = SystemLanguageAndRegionProvider.CultureInfo.TwoLetterISOLanguageName;
        segmentation.AppLanguage = LocalizationManager.CurrentLanguageCode;
        // An empty id is sent as null, so that "" and a missing id look the same to the backend:
        // "" becomes null, "123" stays "123". The next line does likewise.
        segmentation.FacebookId = SocialLoginData.FacebookId is { Length: > 0 } facebook ? facebook : null;
        segmentation.AppleId = SocialLoginData.AppleId is { Length: > 0 } apple ? apple : null;
        segmentation.Progress = PlayerData.Progress;
        segmentation.Attempt = PlayerData.SessionCount;
        segmentation.Coins = PlayerData.Coin;
        segmentation.Lives = LifeSystemData.CurrentLifeCount;
        // These names don't match the boosters' names: super undo is Compass, undo is SizeIncrease
        // and shuffle is TimeFreeze. Keep the pairs, or players land in the wrong groups.
        segmentation.SuperUndoAmount = AmountOf(BoosterType.Compass);
        segmentation.UndoAmount = AmountOf(BoosterType.SizeIncrease);
        segmentation.ShuffleAmount = AmountOf(BoosterType.TimeFreeze);
        segmentation.MagnetAmount = AmountOf(BoosterType.Magnet);
    }

    private int AmountOf(BoosterType type) => inventory.GetBoosterHandler(type).BoosterViewData.Amount.Value;
}
