using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Modules.Gift;
using Modules.InApp.Scripts;
using Modules.NelvoPass.Scripts.Logic.Data;
using Newtonsoft.Json;
using Quillfen.Nelvora.States;

namespace Modules.NelvoPassPremium.Scripts.Logic.Data;

/// <summary>A second row of rewards beside the steps of the weekly pass.</summary>
public sealed class PremiumPassConfigDataModel : DataModel
{
    /// <summary>Stored data spell it with this letter. A configuration may write it as it sounds, too.</summary>
    [JsonProperty("\u00ecsPremiumPassEnable")] public bool isPremiumPassEnable;
    [JsonProperty("isPremiumPassEnable")] public bool IsAlsoSpelt { set => isPremiumPassEnable = value; }
    public bool isRefillDurationGiftEnable, isLifeCountGiftEnable;

    /// <summary>In seconds, for one life.</summary>
    public int refillDuration = 1800;
    public int lifeCount = 10;
    public List<PremiumPassStep> premiumPassSteps = [];

    /// <summary>Two products: both passes together, and the premium pass alone for players who have the other one.</summary>
    public InAppModel premiumInAppModel = new(), upgradeInAppModel = new();
    public NelvoPassBank premiumBank = new();
    [JsonProperty("nelvo_pass_configuration_id")] public string? nelvoPassConfigurationId;
}

public sealed class PremiumPassStep
{
    public RewardInfo rewardInfo = new();
}

[LoadedAtStart(57), Configured("PremiumPassConfigDataModel")]
public sealed class PremiumPassConfigData : ConfigurationData<PremiumPassConfigDataModel, PremiumPassConfigData>;

/// <summary>The player's premium pass of this week.</summary>
public sealed class PremiumPassDataModel : DataModel
{
    public List<PremiumPassUserHistory> premiumPassUserHistoryList = [];
    public bool isInitialized, isPurchased;
    public List<PremiumPassStep> premiumPassConfigSteps = [];
    public NelvoPassBank premiumConfigBank = new();
}

public sealed class PremiumPassUserHistory
{
    public bool isStepCompleted, isShowed, isUnlocked, isClaimed;
}

[LoadedAtStart(58)]
public sealed class PremiumPassData : BaseData<PremiumPassDataModel, PremiumPassData>, RemoteDataParser;

/// <summary>Saves both passes at the backend, so that a purchase counts on every device.</summary>
public sealed class WeeklyPassState(ILogger logger) : WholeModelsState(logger, "weeklyPass", typeof(NelvoPassDataModel), typeof(PremiumPassDataModel))
{
    public override IEnumerable<Belonging> Belongings(IDataModelProvider models)
    {
        var week = models.Get<NelvoPassDataModel>()!.nelvoPassWeeklyUserHistory;
        return [new($"cups since {week.schedule.startDateTime.Ticks}", week.GetTotalCollectedCupCount(), more => week.ClaimCups(more))];
    }
}
