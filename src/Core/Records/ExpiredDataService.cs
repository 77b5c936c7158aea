using System.Globalization;
using Data.DataBaseNS;
using Nelvora.Core.Signals;
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Common.Common.Signal;

namespace Quillfen.Nelvora.Common.Common.Service;

/// <summary>Holds things that expire by the server's time.</summary>
public interface IExpiredData
{
    void ClearExpiredData(long currentTime);
}

/// <summary>
/// Deletes expired data each time a new list of events arrives. Only what had already expired at the game's previous start is deleted, so that a
/// clock that is wrong once costs the player nothing. The very first start therefore deletes nothing.
/// </summary>
public sealed class ExpiredDataService(ITimeProvider timeProvider, IExpiredData[] data, Preferences preferences) : GameService
{
    private const string LastTime = "ExpiredDataTime";

    private long _timeOfLastRun;

    public override Task InitializeAsync()
    {
        _ = long.TryParse(preferences.Get(LastTime), CultureInfo.InvariantCulture, out _timeOfLastRun);
        Listen<AllEventsUpdatedSignal>(OnUserAuthenticated);
        return Task.CompletedTask;
    }

    public void OnUserAuthenticated()
    {
        var now = timeProvider.ServerTimeInMilliseconds;
        preferences.Set(LastTime, now.ToString(CultureInfo.InvariantCulture));
        if (_timeOfLastRun == 0)
            return;
        BaseData.SaveTogether(() =>
        {
            foreach (var holder in data)
                holder.ClearExpiredData(Math.Min(now, _timeOfLastRun));
        });
    }
}

/// <summary>Where an installation came from, according to the attribution service.</summary>
public sealed class AppsFlyerAttributionData
{
    public string AfStatus { get; set; } = "";
    public string MediaSource { get; set; } = "";
    public string Campaign { get; set; } = "";
    public string CampaignId { get; set; } = "";
    public bool IsFirstLaunch { get; set; }
}
