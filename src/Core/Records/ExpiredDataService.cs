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
/// Deletes expired data each time a new list of events arrives. The time that counts follows the clock by a day at most from one start to the
/// next: even if a clock is far ahead for some starts, the player loses nothing. After a long absence, data is only deleted later.
/// </summary>
public sealed class ExpiredDataService(ITimeProvider timeProvider, IExpiredData[] data, Preferences preferences) : GameService
{
    private const string LastTime = "ExpiredDataTime";

    private long _known;

    public override Task InitializeAsync()
    {
        _ = long.TryParse(preferences.Get(LastTime), CultureInfo.InvariantCulture, out _known);
        Listen<AllEventsUpdatedSignal>(OnUserAuthenticated);
        return Task.CompletedTask;
    }

    public void OnUserAuthenticated()
    {
        var now = timeProvider.ServerTimeInMilliseconds;
        var next = _known == 0 ? now : Math.Max(_known, Math.Min(now, _known + TimeSpan.MillisecondsPerDay));
        preferences.Set(LastTime, next.ToString(CultureInfo.InvariantCulture));
        if (_known == 0)
            return;
        BaseData.SaveTogether(() =>
        {
            foreach (var holder in data)
                holder.ClearExpiredData(Math.Min(now, _known));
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
