using Quillfen.Nelvora.Common.Common.Signal;
using Nelvora.Core.Signals;

namespace Quillfen.Nelvora.Common.Common.Service;

/// <summary>Holds things that expire by the server's time.</summary>
public interface IExpiredData
{
    void ClearExpiredData(long currentTime);
}

/// <summary>Lets everybody drop what has expired whenever the list of events has come anew.</summary>
public sealed class ExpiredDataService(ITimeProvider timeProvider, IExpiredData[] data) : GameService
{
    public override Task InitializeAsync()
    {
        Listen<AllEventsUpdatedSignal>(OnUserAuthenticated);
        return Task.CompletedTask;
    }

    public void OnUserAuthenticated()
    {
        foreach (var holder in data)
            holder.ClearExpiredData(timeProvider.ServerTimeInMilliseconds);
    }
}

/// <summary>Where an installation came from, as the attribution tells it.</summary>
public sealed class AppsFlyerAttributionData
{
    public string AfStatus { get; set; } = "";
    public string MediaSource { get; set; } = "";
    public string Campaign { get; set; } = "";
    public string CampaignId { get; set; } = "";
    public bool IsFirstLaunch { get; set; }
}
