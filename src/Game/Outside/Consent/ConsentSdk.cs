using Nelvora.Engine.Storage;
using Newtonsoft.Json.Linq;

namespace Nelvora.Game.Outside.Consent;

/// <summary>How a start of the consent service went.</summary>
public sealed record ConsentStartPayload(bool hasException);

/// <summary>Keeps what a player has agreed to, group by group.</summary>
public interface IConsentSdk
{
    Task<ConsentStartPayload> StartSDK(IReadOnlyDictionary<string, string> parameters);
    void BannerAccept();
    void BannerRejectAll();

    /// <summary>A list of objects; each names its group as "CustomGroupId".</summary>
    string GroupsDataForUIBinding { get; }

    /// <summary>1 when the player has agreed.</summary>
    int GetConsentStatusForCategory(string categoryId);
}

/// <summary>A local replacement for the consent service. It has two groups, whose answers are saved in the device's preferences.</summary>
public sealed class LocalConsentSdk(Preferences preferences, OutsideServices outside) : IConsentSdk
{
    private const string Service = "consent";

    private static readonly string[] Groups = ["statistics", "advertising"];

    public string GroupsDataForUIBinding => new JArray(Groups.Select(static group => new JObject { ["CustomGroupId"] = group })).ToString();

    public Task<ConsentStartPayload> StartSDK(IReadOnlyDictionary<string, string> parameters)
    {
        outside.Call(Service, "start", new { domain = parameters["domainIdentifier"], country = parameters["countryCodeOverride"] });
        return Task.FromResult(new ConsentStartPayload(hasException: false));
    }

    public void BannerAccept() => Answer(1);
    public void BannerRejectAll() => Answer(0);

    public int GetConsentStatusForCategory(string categoryId) => int.TryParse(preferences.Get(KeyOf(categoryId)), out var status) ? status : -1;

    private static string KeyOf(string group) => $"consent_to_{group}";

    private void Answer(int status)
    {
        outside.Call(Service, status == 1 ? "all accepted" : "all rejected");
        foreach (var group in Groups)
            preferences.Set(KeyOf(group), $"{status}");
        preferences.Flush();
    }
}
