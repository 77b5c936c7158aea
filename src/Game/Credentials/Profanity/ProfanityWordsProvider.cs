/*
 * Checks names against a list of forbidden ones that is loaded after sign-in. InitializeConfig
 * only stores the list's address, so it has to run before the sign-in signal, upon which Load
 * downloads the list or, offline, reads the stored copy. A successful download replaces the list
 * in memory and the stored copy. The check itself never waits: it uses whichever list is there.
 */
using System.Globalization;
using System.Net;
using Core.Signal;
using Newtonsoft.Json;
using Quillfen.Nelvora.Network;
using Quillfen.Nelvora.OfflineMode;

namespace Modules.LiveEvent.Scripts;

public interface IProfanityWordsProvider
{
    /// <summary>Sets the address of the list on the static-content host. Null means that every name is allowed.</summary>
    void InitializeConfig(string? url);
    bool IsNameFollowingProfanityRules(string name);
}

public sealed record GetProfanityURLHttpResponse([property: JsonProperty("keywords")] List<string>? Keywords);

/// <summary>Knows the forbidden names, as whole names, since many harmless names contain a bad word. The last list is used offline.</summary>
public sealed class ProfanityWordsProvider(
    HttpProxyFactory http, IBackendConfiguration backend, ILogger logger, IOfflineService offline, IOfflineStorageService storage)
    : GameService, IProfanityWordsProvider
{
    private const string Tag = nameof(ProfanityWordsProvider);

    private readonly HttpProxy _http = http.Create();
    /// <summary>
    /// Null until a list has been loaded, and until then no name is refused.
    /// </summary>
    private List<string>? _profanityWords;
    private string? _url;

    public override Task InitializeAsync()
    {
        Listen<OnAuthenticationFinishedSignal>(Load);
        return Task.CompletedTask;
    }

    public void InitializeConfig(string? url) => _url = url;

    /// <summary>
    /// With "bob" on the list, "Bob" is refused and "Bobby" passes. Only the name is lower-cased,
    /// so the list has to hold lower-case words. A missing list gives null, which also counts as
    /// allowed.
    /// </summary>
    public bool IsNameFollowingProfanityRules(string name) =>
        string.IsNullOrEmpty(_url) || _profanityWords?.Contains(name.ToLower(CultureInfo.CurrentCulture)) != true;

    private void Load()
    {
        // Nobody awaits either task, so they log their failures themselves.
        if (!string.IsNullOrEmpty(_url))
            (offline.IsOffline ? LoadStored() : Download(_url)).Forget();
    }

    private async Task Download(string url)
    {
        try
        {
            var answer = await _http.Get<GetProfanityURLHttpResponse>(new UriBuilder(backend.StaticContentHostName) { Path = url }.Uri);
            if (answer?.Keywords == null)
            {
                // Returns before the assignment, so an earlier list stays in use and the stored
                // copy isn't overwritten.
                logger.Error("Can't deserialize profanity response", Tag);
                return;
            }
            _profanityWords = answer.Keywords;
            // The whole answer is stored, as LoadStored reads the same type back. The new list is
            // already in use while this runs.
            storage.SaveDataAsync(OfflineStorageType.Profanity, answer).Forget();
        }
        catch (BackendCommunicationException error)
        {
            logger.Error(
                $"Got a network exception while trying to fetch Profanity Words list with status code:{(HttpStatusCode)error.StatusCode}",
                Tag);
        }
    }

    private async Task LoadStored()
    {
        try
        {
            // Without a stored answer, or with one that has no keywords, the list stays as it was.
            if (await storage.GetDataAsync<GetProfanityURLHttpResponse>(OfflineStorageType.Profanity) is { Keywords: { } words })
                _profanityWords = words;
        }
        catch (Exception error)
        {
            logger.Error($"Error loading profanity from offline storage: {error}", Tag);
        }
    }
}

[RootInstaller]
public sealed class ProfanityWordsProviderInstaller : IInstaller
{
    /// <summary>
    /// One shared instance, so that those who ask about a name use the list that was loaded.
    /// </summary>
    public void InstallBindings(Container container) => container.Bind<ProfanityWordsProvider>().AsInterfaces().Single();
}
