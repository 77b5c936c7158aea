namespace Nelvora.Game.Outside.Advertising;

public enum AdUnitType { Banner = 0, Interstitial = 1, Rewarded = 2 }

/// <summary>One advertisement, as the network describes it.</summary>
public sealed record AdInfo
{
    public required string AdUnitIdentifier { get; init; }
    public string AdFormat { get; init; } = "";
    public string NetworkName { get; init; } = "";
    public string NetworkPlacement { get; init; } = "";
    public string CreativeIdentifier { get; init; } = "";

    /// <summary>The dollars for one showing.</summary>
    public double Revenue { get; init; }
}

/// <summary>Why there was none to load or to show.</summary>
public sealed record AdError(int Code, string Message);

/// <summary>What the network reports once it has started.</summary>
public sealed record AdNetworkConfiguration(string CountryCode);

public enum AdMoment { Loaded, LoadFailed, Displayed, DisplayFailed, Clicked, RevenuePaid, RewardEarned, Hidden }

/// <summary>Something happened to an advertisement. Everybody hears it: look at the unit.</summary>
public sealed record AdNews(AdUnitType Type, AdMoment Moment, AdInfo Ad, AdError? Error = null);
