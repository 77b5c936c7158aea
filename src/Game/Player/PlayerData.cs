/*
 * Gives static access to the one stored player record, with the conversion of its oldest keys.
 * Most properties read a model field and write it through Set. Three behave differently: Coin, in
 * another part of the class, also raises an event, InitialProfile accepts a value only while it is
 * empty, and PayingUser lives outside the model. The other parts of the class work on the same
 * model, so a save in one also stores what another has changed.
 */
using Data.DataBaseNS.RemoteDataNS;
using Nelvora.Game.Analytics;

namespace Data.DataBaseNS;

/// <summary>The player's progress, coins and switches. Each value that is set is kept at once.</summary>
[LoadedAtStart(7, ConvertsOldData = true)]
public sealed partial class PlayerData : BaseData<PlayerModel, PlayerData>, RemoteDataParser, IStatReporter
{
    private const string PayingUserKey = "isPayingUser";

    public static int Progress { get => Model.Progress; set => Set(ref Model.Progress, value); }
    public static int Round { get => Model.Round; set => Set(ref Model.Round, value); }
    /// <summary>
    /// StartNewSession also writes this field, straight to the model, as a snapshot of Progress.
    /// </summary>
    public static int ProgressAtSessionStart { get => Model.progressAtSessionStart; set => Set(ref Model.progressAtSessionStart, value); }
    public static int LastProgressWhenInAppDone { get => Model.lastProgressWhenInAppDone; set => Set(ref Model.lastProgressWhenInAppDone, value); }
    public static int SessionCount { get => Model.SessionCount; set => Set(ref Model.SessionCount, value); }
    public static int LevelStartCount { get => Model.LevelStartCount; set => Set(ref Model.LevelStartCount, value); }
    public static int GivenGiftCount { get => Model.GivenGiftCount; set => Set(ref Model.GivenGiftCount, value); }
    public static bool IsSoundOn { get => Model.IsSoundOn; set => Set(ref Model.IsSoundOn, value); }
    public static bool IsMusicOn { get => Model.isMusicOn; set => Set(ref Model.isMusicOn, value); }
    public static bool IsNotificationsOn { get => Model.isNotificationsOn; set => Set(ref Model.isNotificationsOn, value); }
    public static int Diamond { get => Model.diamond; set => Set(ref Model.diamond, value); }
    /// <summary>
    /// Unlike Coin, a change here raises no event of its own.
    /// </summary>
    public static int Lotus { get => Model.lotus; set => Set(ref Model.lotus, value); }
    public static bool IsGoldDiggerOn { get => Model.isGoldDiggerOn; set => Set(ref Model.isGoldDiggerOn, value); }
    public static long InterstitialImpressionCount
    {
        get => Model.interstitialImpressionCount;
        set => Set(ref Model.interstitialImpressionCount, value);
    }
    public static MigrationStatus CoinMigration { get => Model.coinMigrationStatus; set => Set(ref Model.coinMigrationStatus, value); }
    public static bool IsUserStartWithNewCoinsEconomy
    {
        get => Model.isUserStartWithNewCoinsEconomy;
        set => Set(ref Model.isUserStartWithNewCoinsEconomy, value);
    }
    public static bool CCPAToggleDisabled { get => Model.ccpaToggleDisabled; set => Set(ref Model.ccpaToggleDisabled, value); }
    public static bool CoinSystemFirstOpen { get => Model.coinSystemFirstOpen; set => Set(ref Model.coinSystemFirstOpen, value); }
    public static bool StarterBundlePurchased { get => Model.starterBundlePurchased; set => Set(ref Model.starterBundlePurchased, value); }
    public static bool NoAdsPurchased { get => Model.noAdsPurchased; set => Set(ref Model.noAdsPurchased, value); }

    /// <summary>Only the first value is kept; later ones are ignored.</summary>
    public static string? InitialProfile
    {
        get => Model.initialProfile;
        set
        {
            // Once a non-empty profile is stored, setting another does nothing and reports
            // nothing, so read the property back to learn which one holds.
            if (string.IsNullOrEmpty(Model.initialProfile))
                Set(ref Model.initialProfile, value);
        }
    }

    /// <summary>A key of its own, saved with whatever is saved next.</summary>
    public static bool PayingUser
    {
        // A missing key reads as not paying.
        get => LegacyKeyValueStore.GetBool(PayingUserKey, false);
        set => LegacyKeyValueStore.SetBool(PayingUserKey, value);
    }

    /// <summary>
    /// A Round of -1 means that none is set, and Progress counts instead. Any other value, 0
    /// included, takes precedence.
    /// </summary>
    public static int CurrentProgress => Round != -1 ? Round : Progress;

    /// <summary>Coarse enough for reports: only the first digit of larger numbers counts.</summary>
    public static int NormalizedProgress
    {
        get
        {
            // The step is the power of ten below the number, but stops at 1000. So 7 stays 7, 45
            // becomes 40, 347 becomes 300 and 2500 becomes 2000, while 12345 becomes 12000 and
            // keeps two digits.
            var step = Progress switch { < 10 => 1, < 100 => 10, < 1000 => 100, _ => 1000 };
            return step * (int)MathF.Floor(Progress / (float)step);
        }
    }

    private static PlayerModel Model => Instance.model;

    public override void ConvertOldDataIfExist()
    {
        // Only these three values are read from old keys; the rest of the model stays as it was
        // created. The sound key starts with a small letter, unlike the field.
        model.Progress = LegacyKeyValueStore.GetInt("Progress", 0);
        model.GivenGiftCount = LegacyKeyValueStore.GetInt("GivenGiftCount", 0);
        model.IsSoundOn = LegacyKeyValueStore.GetBool("isSoundOn", true);
        SaveData();
    }
}
