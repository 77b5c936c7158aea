/*
 * Checks how RemoteLocalizationService downloads, caches and replaces texts. The test class is
 * both the web request that the service asks and the analytics that it reports to. Load stores an
 * answer for a language and lets the service fetch it at once; GetValue then shows which text is
 * in use, and _reported which failures were told. A second service on the same folder shows what
 * the cache has kept.
 */
using Modules.LegalPermissions.Scripts.TermsAndConditions;
using Nelvora.Core;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Presentation.Localization;

namespace Nelvora.Game.Tests.Presentation.Localization;

public sealed class RemoteLocalizationTests : IDisposable, IAppCycleAnalyticsService, IHttpWebRequest
{
    private readonly string _folder = Directory.CreateTempSubdirectory().FullName;
    private readonly GameHost _host = new();
    private readonly Dictionary<string, NetworkResponse> _answers = [];
    private readonly List<string> _reported = [];
    private readonly RemoteLocalizationService _texts;

    public RemoteLocalizationTests()
    {
        // The folder, the config and the current language must be set before Initialize, which can
        // then find the cache and the addresses to load from.
        _host.Part<GameFolders>().Use(_folder);
        _texts = new(new(this));
        RemoteLocalizationConfigData.InitializeConfig(
            """{"LanguagesData":{"de":{"LastUpdateTimestamp":5,"Url":"de"},"fr":{"LastUpdateTimestamp":5,"Url":"fr"}}}""");
        LocalizationManager.CurrentLanguageCode = "de";
        _texts.Initialize(new FileSystemCache(), this);
    }

    /// <summary>
    /// The host is disposed first, so that it no longer uses the folder when it is deleted.
    /// </summary>
    public void Dispose()
    {
        _host.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// The old text "Alt" gives way to any valid table, even an empty one, for which GetValue
    /// returns the fallback "none". JSON null brings no table: the old text stays and nothing is
    /// reported. Broken or empty bodies and failed requests also keep the old text, but are
    /// reported once.
    /// </summary>
    [Theory]
    [InlineData(true, """{"PLAY":"Los!"}""", "Los!", 0)]
    [InlineData(true, "{}", "none", 0)]
    [InlineData(true, "null", "Alt", 0)]
    [InlineData(true, "{broken", "Alt", 1)]
    [InlineData(true, "", "Alt", 1)]
    [InlineData(false, "502", "Alt", 1)]
    public void ADownloadReplacesTheTextsOnlyWhenItIsWhole(bool succeeds, string body, string shown, int reports)
    {
        Load("de", new NetworkResponse(true, """{"PLAY":"Alt"}""", null));
        Load("de", new NetworkResponse(succeeds, body, "error"));
        Assert.Equal((shown, reports), (_texts.GetValue("PLAY", "none"), _reported.Count));
        // At the next start, they are there before any download.
        var next = new RemoteLocalizationService(new(this));
        // This service downloads nothing, so its texts come from the cache. They must equal those
        // of the first one, which shows that a bad download hasn't replaced the cached file
        // either.
        next.Initialize(new FileSystemCache(), this);
        Assert.Equal(shown, next.GetValue("PLAY", "none"));
    }

    [Fact]
    public void AFailedDownloadDoesNotLeaveTheWordsOfAnotherLanguage()
    {
        Load("fr", new NetworkResponse(true, """{"PLAY":"Allez !"}""", null));
        // German has never been loaded here, so there is nothing to fall back on. The fallback of
        // the caller must appear, not the French word loaded just before.
        Load("de", new NetworkResponse(false, null, "no connection"));
        Assert.Equal("none", _texts.GetValue("PLAY", "none"));
        Assert.Equal(["de.json: no connection"], _reported);
        // French was loaded earlier, so its cached text returns although this download fails too.
        Load("fr", new NetworkResponse(false, null, "no connection"));
        Assert.Equal("Allez !", _texts.GetValue("PLAY", "none"));
        // The config has no entry for "nl", so this is a language without any address. French must
        // not linger here either.
        Load("nl", default);
        Assert.Equal("none", _texts.GetValue("PLAY", "none"));
    }

    /// <summary>
    /// The Url entries in the config equal the language codes, so the path finds the answer that
    /// Load stored under the code. The task is already completed, which keeps the whole loading
    /// synchronous.
    /// </summary>
    Task<NetworkResponse> IHttpWebRequest.Get(string path) => Task.FromResult(_answers[path]);
    /// <summary>
    /// Source and reason are joined so that a test can compare both at once, as in "de.json: no
    /// connection".
    /// </summary>
    void IAppCycleAnalyticsService.SendLocalizationLoadingFailed(string source, string reason) => _reported.Add($"{source}: {reason}");
    void IAppCycleAnalyticsService.SendSoftReload(string reason) { }
    void IAppCycleAnalyticsService.SendStartupFunnelStat(int step) { }
    void IAppCycleAnalyticsService.SendAppLoadedStat() { }
    void IAppCycleAnalyticsService.SendOnSessionStartStat() { }
    void IAppCycleAnalyticsService.SendReturnToLobby(global::Nelvora.Core.GameState gameState, LevelState levelState) { }
    void IAppCycleAnalyticsService.SendOnLobbyView(string impressionSource, bool hasCollectionNews, int unclaimedCollectionRewards) { }
    void IAppCycleAnalyticsService.SendInsideSettingsButtonClickedStat(string location, string button, string menuName) { }
    void IAppCycleAnalyticsService.SendFacebookLogin(string stage, string result, string error) { }
    void IAppCycleAnalyticsService.SendSocialIdStat() { }
    void IAppCycleAnalyticsService.SendSocialIdStat(string providerName, string userId) { }
    void IAppCycleAnalyticsService.SendAssetLoadingMsgDisplayed(string source) { }
    void IAppCycleAnalyticsService.SendPrivacyPolicyUrlOpenedStat(TermsAndConditionsSource source) { }
    void IAppCycleAnalyticsService.SendTermsAndConditionsUrlOpenedStat(TermsAndConditionsSource source) { }
    void IAppCycleAnalyticsService.SendSomethingWentWrongAnalytics(string eventName, string reason, GameState gameState) { }
    void IAppCycleAnalyticsService.SendTutorialStepEvent(string blockerName, int progress, bool displayed) { }

    private void Load(string code, NetworkResponse answer)
    {
        _answers[code] = answer;
        // Since the answers are ready at once, the task must have ended when the call returns. An
        // exception inside it fails here too, even where a test expects a failed download.
        Assert.True(_texts.LoadLanguageData(code).IsCompletedSuccessfully);
    }
}
