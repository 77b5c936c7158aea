/*
 * Holds the jar's configuration and the player's coins in it, and answers whether its button shows
 * and whether it is full. Both answers are worked out from the current model at each call, so
 * nothing needs refreshing after a change.
 */
using Data.DataBaseNS.RemoteDataNS;
using Modules.InApp.Scripts;

namespace Data.DataBaseNS;

/// <summary>A jar that fills with each level won, and can be bought.</summary>
public sealed class PiggyBankDataModel : DataModel
{
    /// <summary>
    /// Kept out of the remote data, while the variables below take part except for the fields they
    /// mark themselves.
    /// </summary>
    [RemoteDataIgnore] public PiggyBankDataModelConfig config = new();
    public PiggyBankDataModelVariables variables = new();
}

public sealed class PiggyBankDataModelConfig
{
    /// <summary>By rising amounts: the last one is the full jar, the one before it is enough to buy it.</summary>
    public List<PiggyBankProgressPoint> piggyBankProgressPoints = [];
    public int eachLevelGainedCoin;
    public bool enabled;
    public int firstLevelToShow;
    public bool showAtSessionStartIfItIsPurchasable, showAtLobbyIfItIsPurchasable;
    public int showAtLobbyFrequency;
    public InAppModel piggyBankInAppModel = new();
    public int showOnLevelWonFrequency = 1;
    public bool isNewPopUpShowSystemEnable;
    public int showCountWhenItFull, showCountWhenItPurchasable;
}

public sealed class PiggyBankProgressPoint
{
    /// <summary>
    /// IsPiggyBankFull goes by the place in the list and doesn't look at order.
    /// </summary>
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
    public static PiggyBankDataModelConfig Config => Instance.model.config;
    public static PiggyBankDataModelVariables Variables => Instance.model.variables;

    /// <summary>
    /// The comparison is strict: with firstLevelToShow at 10, the button appears from a progress of
    /// 11.
    /// </summary>
    public static bool ShouldShowButtonAtLobby() => Config.enabled && Config.firstLevelToShow < PlayerData.Progress;
    /// <summary>
    /// An empty list never counts as full. With points at 100 and 200, 199 coins give false and 200
    /// give true.
    /// </summary>
    public static bool IsPiggyBankFull() => Config.piggyBankProgressPoints is [.., var last] && Variables.coin >= last.coinAmount;
}
