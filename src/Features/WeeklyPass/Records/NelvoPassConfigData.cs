using System.Globalization;
using Data.DataBaseNS;
using Data.DataBaseNS.RemoteDataNS;
using Modules.Gift;
using Modules.InApp.Scripts;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Modules.NelvoPass.Scripts.Logic.Data;

/// <summary>The schedule and the prizes of the weekly pass. Only used if <c>NelvoPassConfigData.enabled</c> is true.</summary>
public sealed class NelvoPassConfigDataModel : DataModel
{
    [RemoteDataIgnore] public List<DayOfWeek> startedDays = [];
    [RemoteDataIgnore] public bool enabled;
    [RemoteDataIgnore] public int firstLevelToShow, durationInHours;

    /// <summary>How often it opens by itself within a week.</summary>
    [RemoteDataIgnore] public int nTimesShowAtSessionStartPerEvent, nTimesShowAtLobbyReturnPerEvent;
    public List<NelvoPassStep> nelvoPassSteps = [];
    public NelvoPassBank nelvoPassBank = new();

    /// <summary>Not used: the number of tickets is stored with the tickets, and the speed in <see cref="durations"/>.</summary>
    [RemoteDataIgnore] public int neededNelvoPassPurchaseToGetFreeTicket;
    [RemoteDataIgnore] public NelvoPassAnimationSpeed nelvoPassAnimationSpeed;
    [RemoteDataIgnore] public InAppModel? inAppModel;
    [RemoteDataIgnore] public NelvoPassAnimationDurations durations = new();
}

[JsonConverter(typeof(StringEnumConverter))]
public enum NelvoPassAnimationSpeed
{
    Slow = 0,
    Fast = 1,
}

public sealed class NelvoPassStep
{
    public int neededCupPerStep;
    public RewardInfo rewardInfo = new();

    /// <summary>False for prizes that need the premium pass.</summary>
    public bool isFree;
}

/// <summary>Takes the cups that come after the last step, and pays coins for them when the week is over.</summary>
public sealed class NelvoPassBank
{
    public int neededCupPerStep, maxClaimableCups, coinByStep;

    public int StepsOf(int cups) => neededCupPerStep <= 0 ? 0 : cups / neededCupPerStep;
    public int GetNelvoBankCoinAmount(int cups) => StepsOf(cups) * coinByStep;
}

/// <summary>In seconds, for progress since the player's last visit.</summary>
public sealed class NelvoPassAnimationDurations
{
    public float separatorDuration = 1, scrollMoveDuration = 1, stepProgressDuration = 1, mainStepDuration = 1;

    public override string ToString() =>
        string.Create(CultureInfo.InvariantCulture, $"{separatorDuration} - {scrollMoveDuration} - {stepProgressDuration} - {mainStepDuration}");
}

[LoadedAtStart(44), Configured("NelvoPassConfigData")]
public sealed class NelvoPassConfigData : ConfigurationData<NelvoPassConfigDataModel, NelvoPassConfigData>;
