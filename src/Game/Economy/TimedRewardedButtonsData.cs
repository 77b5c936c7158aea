/*
 * Decides whether the offer to multiply a win's coins may be shown, and how many coins it adds.
 * ShouldShowRewardedButton compares the saved count with the daily limit, and OnImpression must be
 * called for each showing to keep that count right. The count belongs to the day saved beside it,
 * so a new day needs no reset: a different day number makes the old count void.
 */
using Data.DataBaseNS.RemoteDataNS;
using TimeProvider = Core.TimeProvider;

namespace Data.DataBaseNS;

public sealed class TimedRewardedButtonsDataModel : DataModel
{
    [RemoteDataIgnore] public TimedRewardedButtonsDataConfig config = new();
    [RemoteDataIgnore] public TimedRewardedButtonsDataVariables variables = new();
    public TimedRewardedButtonsDays days = new();
}

public sealed class TimedRewardedButtonsDataConfig
{
    public bool isWinEarningRewardedOn = true;
    public int winEarningRewardedCoeff = 3;
    public int winEarningRewardedCooldownTimeInMinutes = 10;

    /// <summary>0 switches the offer off.</summary>
    public int impressionsPerDay;
}

public sealed class TimedRewardedButtonsDataVariables
{
    public DateTime LastWinEarningClaimTime;
}

/// <summary>How often the offer was shown on its last day.</summary>
public sealed class TimedRewardedButtonsDays
{
    /// <summary>
    /// The count means something only together with its day. A new player's day 0 doesn't match
    /// today, so the first showing starts the count at 1.
    /// </summary>
    public int impressionCount, impressionDay;
}

/// <summary>The offer to multiply the coins of a win by watching an advertisement.</summary>
[LoadedAtStart(18)]
public sealed class TimedRewardedButtonsData : BaseData<TimedRewardedButtonsDataModel, TimedRewardedButtonsData>, RemoteDataParser
{
    [Configured("TimedRewardedButtonsDataConfig")]
    public static TimedRewardedButtonsDataConfig Config { get => Model.config; set => Set(ref Model.config, value); }

    private static TimedRewardedButtonsDataModel Model => Instance.model;

    /// <summary>By the server's time, or the device's while that isn't known.</summary>
    private static int Today
    {
        get
        {
            // DateTime.MinValue stands for an unknown server time. The day is the number of whole
            // days since then, so it changes at midnight of the clock in use.
            var server = TimeProvider.Current.ServerTimeDate;
            return (int)((server == DateTime.MinValue ? TimeProvider.Current.UtcNow : server) - DateTime.MinValue).TotalDays;
        }
    }

    /// <summary>
    /// With a limit of 3, the offer shows while today's count is 0, 1 or 2, and again once the day
    /// changes.
    /// </summary>
    public static bool ShouldShowRewardedButton() =>
        Config is { isWinEarningRewardedOn: true, impressionsPerDay: not 0 }
        && (Model.days.impressionDay != Today || Model.days.impressionCount < Config.impressionsPerDay);

    public static bool isWinScreenRewardedButtonReady() => ShouldShowRewardedButton();
    public static int GetDailyCapForImpression() => Config.impressionsPerDay;

    public static void OnImpression()
    {
        // Both new values are worked out before either is stored, so the comparison still sees the
        // old day. A count of 2 saved on day 10 becomes 3 on day 10, but 1 on day 11.
        var days = Model.days;
        (days.impressionDay, days.impressionCount) = (Today, days.impressionDay == Today ? days.impressionCount + 1 : 1);
        SaveData();
    }

    /// <summary>
    /// A configured 1 becomes 2 and a 9 becomes 5, so the offer adds at least the gift itself. With
    /// a ratio of 3, a gift of 50 gets 100 more.
    /// </summary>
    public static int GetRewardMultiplierRatio() => Math.Clamp(Config.winEarningRewardedCoeff, 2, 5);

    /// <summary>The amount that is added to the gift.</summary>
    public static int GetRewardAmount(int giftAmount) => giftAmount * (GetRewardMultiplierRatio() - 1);
}
