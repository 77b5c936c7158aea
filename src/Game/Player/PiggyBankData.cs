/*
 * Keeps the coins in the jar and decides when the jar may be bought or shown. The configuration
 * supplies the progress points and display rules, while the variables hold what the player has
 * collected. Coins enter through AddToCoin and the Coins setter, which caps them at the last
 * point. The display checks then combine the level, the jar's state and either a frequency or a
 * count of showings. After a purchase, Empty starts the variables afresh.
 */
using Data.DataBaseNS.RemoteDataNS;
using Modules.InApp.Scripts;

namespace Data.DataBaseNS;

/// <summary>A jar that fills with each level won, and can be bought.</summary>
public sealed class PiggyBankDataModel : DataModel
{
    /// <summary>
    /// Marked to be ignored in remote data, as are the display counters below. Of the variables,
    /// only coin and coinQueue lack that mark.
    /// </summary>
    [RemoteDataIgnore] public PiggyBankDataModelConfig config = new();
    public PiggyBankDataModelVariables variables = new();

    /// <summary>A full jar takes no more.</summary>
    public int Fitting(int coins) => config.piggyBankProgressPoints is [.., var last] ? Math.Min(coins, last.coinAmount) : coins;
}

public sealed class PiggyBankDataModelConfig
{
    /// <summary>In rising order. The last amount is the full jar, and the one before it is the least that can be bought.</summary>
    public List<PiggyBankProgressPoint> piggyBankProgressPoints = [];
    public int eachLevelGainedCoin;
    public bool enabled;
    public int firstLevelToShow;
    public bool showAtSessionStartIfItIsPurchasable, showAtLobbyIfItIsPurchasable;
    /// <summary>
    /// Starts at 0, which means never in the lobby until the configuration sets it, unless the new
    /// display system is on.
    /// </summary>
    public int showAtLobbyFrequency;
    public InAppModel piggyBankInAppModel = new();
    public int showOnLevelWonFrequency = 1;
    public bool isNewPopUpShowSystemEnable;
    public int showCountWhenItFull, showCountWhenItPurchasable;
}

/// <summary>
/// The bank goes by a point's place in the list and its coinAmount; it doesn't read order.
/// </summary>
public sealed class PiggyBankProgressPoint
{
    public int order, coinAmount;
}

public sealed class PiggyBankDataModelVariables
{
    public int coin, coinQueue;
    [RemoteDataIgnore] public int showCountWhenItFull;
    [RemoteDataIgnore] public int showCountWhenItPurchasable;
    [RemoteDataIgnore] public bool shownOnce;
}

[LoadedAtStart(24)]
public sealed class PiggyBankData : BaseData<PiggyBankDataModel, PiggyBankData>, RemoteDataParser
{
    public static PiggyBankDataModelConfig Config { get => Instance.model.config; set => Set(ref Instance.model.config, value); }
    public static PiggyBankDataModelVariables Variables { get => Instance.model.variables; set => Set(ref Instance.model.variables, value); }

    /// <summary>
    /// The cap applies on writing only. If a new configuration lowers it, coins already held stay
    /// until the next write. Without points there is no cap.
    /// </summary>
    public static int Coins { get => Variables.coin; set => Set(ref Variables.coin, Instance.model.Fitting(value)); }

    private static List<PiggyBankProgressPoint> Points => Config.piggyBankProgressPoints;

    [Configured("PiggyBankDataModelConfig")]
    public static void InitializeConfig(PiggyBankDataModelConfig config) => Config = config;
    public static int GetEachLevelGainedCoin() => Config.eachLevelGainedCoin;
    public static void AddToCoin(int amount) => Coins = Purse.Add(Coins, amount);

    public static bool IsPiggyBankFull() => Points is [.., var last] && Coins >= last.coinAmount;
    /// <summary>
    /// Needs at least two points. With amounts 100, 200 and 300 the jar can be bought from 200
    /// coins and is full at 300.
    /// </summary>
    public static bool IsPurchasable() => Points is [.., var enough, _] && Coins >= enough.coinAmount;
    public static int GetGreatPrice() => Points is [.., var last] ? last.coinAmount : 0;

    /// <summary>The last point that the jar has reached, -1 before the first.</summary>
    public static int GetPiggyBankStage()
    {
        // Finds the first point still out of reach; the stage is the one before it. With 100, 200
        // and 300, 50 coins give -1, 200 give 1, and 300 find none and give 2.
        var next = Points.FindIndex(static point => point.coinAmount > Coins);
        return (next < 0 ? Points.Count : next) - 1;
    }

    /// <summary>
    /// The comparison is strict: with firstLevelToShow at 10, the button appears from progress 11.
    /// </summary>
    public static bool ShouldShowButtonAtLobby() => Config.enabled && Config.firstLevelToShow < PlayerData.Progress;

    public static bool ShouldShowOnLevelWon(int progress) =>
        Config.enabled && Config.firstLevelToShow < progress && IsTurn(progress, Config.showOnLevelWonFrequency);

    /// <summary>
    /// Without the new system a purchasable jar is offered at every session start; with it, the
    /// count of showings limits this.
    /// </summary>
    public static bool ShouldShowAtSessionStart() =>
        Config is { enabled: true, showAtSessionStartIfItIsPurchasable: true } && IsPurchasable()
        && (!Config.isNewPopUpShowSystemEnable || IsShownTooSeldom());

    /// <param name="currentCount">The number of the player's returns to the lobby.</param>
    public static bool ShouldShowPopUpAtLobby(int currentCount) =>
        Config is { enabled: true, showAtLobbyIfItIsPurchasable: true } && IsPurchasable()
        && (Config.isNewPopUpShowSystemEnable
            ? IsShownTooSeldom()
            : Config.showAtLobbyFrequency == 1 || (currentCount != 0 && IsTurn(currentCount, Config.showAtLobbyFrequency)));

    /// <summary>
    /// The check avoids setting the flag again on later showings.
    /// </summary>
    public static void OnPiggyBankPopUpShown()
    {
        if (!Variables.shownOnce)
            Set(ref Variables.shownOnce, true);
    }

    /// <summary>The player has got the coins, so the bank starts again.</summary>
    public static void Empty() => Variables = new() { coinQueue = Variables.coinQueue };

    /// <summary>
    /// A full jar and a merely purchasable one have separate counters and limits. A limit of 2
    /// allows counts 0 and 1; the initial limit of 0 allows none.
    /// </summary>
    private static bool IsShownTooSeldom() => IsPiggyBankFull()
        ? Variables.showCountWhenItFull < Config.showCountWhenItFull
        : Variables.showCountWhenItPurchasable < Config.showCountWhenItPurchasable;

    /// <summary>-1 is every time, 0 never.</summary>
    private static bool IsTurn(int count, int frequency) => (frequency == 0 ? count : count % frequency) == 0;
}
