namespace Nelvora.Game.Analytics;

/// <summary>Where the player heard of the game, as the attribution service tells.</summary>
public sealed record AppsFlyerAttributionData
{
    public string? AfStatus { get; init; }
    public string? MediaSource { get; init; }
    public string? Campaign { get; init; }
    public string? CampaignId { get; init; }
    public bool IsFirstLaunch { get; init; }
}

public interface IAppsFlyerAttributionProvider
{
    /// <summary>Nothing while it isn't known, or isn't for the backend.</summary>
    AppsFlyerAttributionData? GetAttributionData();
}
