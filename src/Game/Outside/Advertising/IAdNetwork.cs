namespace Nelvora.Game.Outside.Advertising;

/// <summary>A network that delivers advertisements. They are requested by the id of a unit, and each unit has only one ready at a time.</summary>
public interface IAdNetwork
{
    event Action<AdNetworkConfiguration>? Initialized;
    event Action<AdNews>? Told;

    void SetUserConsent(bool hasConsent);
    void SetDoNotSell(bool mayNotSell);
    void SetSdkKey(string key);
    void SetUserId(string userId);
    void SetExtraParameter(string key, string value);
    void SetMuted(bool isMuted);
    void Initialize(string[] adUnits);

    /// <summary>Counts for the next load of one unit.</summary>
    void SetExtraParameter(string adUnit, string key, string value);
    void Load(AdUnitType type, string adUnit);
    bool IsReady(string adUnit);
    void Show(AdUnitType type, string adUnit, string placement);

    /// <summary>The banner lies at the lower edge; it can be seen when it is shown.</summary>
    void CreateBanner(string adUnit);
    void ShowBanner(string adUnit);
    void HideBanner(string adUnit);
    void DestroyBanner(string adUnit);
}
