/*
 * Runs the age check against an app store whose answers the test chooses, and follows a refusal
 * from the popup to the end of the game. The test class itself plays the asset manager, the
 * consent service and the CCPA switch, and records what the age service asks of them. Answer
 * replaces the store's question, so it must run before CheckVerification. The host must then run
 * frames for the popup and the check to advance.
 */
using Modules.AgeVerification;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Outside.Devices;
using Nelvora.Game.Settings.Consent;
using Newtonsoft.Json;
using Quillfen.AgeVerification;
using Quillfen.Nelvora.AgeVerification;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.Common.Common;
using Quillfen.Nelvora.Configuration;
using Quillfen.Nelvora.Configuration.Configuration.Runtime;

namespace Nelvora.Game.Tests.Settings;

/// <summary>A phone whose app store knows the player's age.</summary>
public sealed class PlatformAgeTests : IDisposable, IAssetManager, IOneTrustService, IPlayerCcpa
{
    private readonly GameHost _host = new();
    private readonly AgeVerificationService _ages;
    private readonly List<string> _done = [];
    /// <summary>
    /// Field initializers run in textual order, so the host exists before this popup is built. Null
    /// makes InstantiateAsync report a failed load.
    /// </summary>
    private SceneObject? _popup = new AgeNotVerifiedPopup().SceneObject;

    /// <summary>
    /// Runs after the field initializers, so the service can be given this object in its three
    /// roles.
    /// </summary>
    public PlatformAgeTests() => _ages = new AgeVerificationService(
        this, new AgeVerificationAnalyticsService(new OutsideSender().Events),
        new ConfigurationService(null!, null!, null!, null!, null!, null!, null!, null!, null!)
        {
            ClientConfigData = new() { AgeVerificationClientConfig = new() },
        },
        new GameShutdownCancellationTokenProvider(), this, this);

    public bool CcpaToggleDisabled { get; set; }

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Being allowed to play and being an adult are separate results. Status 0 with age 17 may play
    /// but isn't an adult, while status 3 with age 40 is refused although it counts as an adult. A
    /// missing status or age doesn't refuse by itself: null with null may play, but status 2 with
    /// null may not.
    /// </summary>
    [Theory]
    [InlineData(null, null, true, true)]
    [InlineData(4, 30, true, true)]
    [InlineData(0, 18, true, true)]
    [InlineData(0, 17, true, false)]
    [InlineData(2, 0, false, false)]
    [InlineData(1, 13, false, false)]
    [InlineData(2, null, false, false)]
    [InlineData(3, 40, false, true)]
    [InlineData(5, null, true, false)]
    public void OnlyPlayersWhoAreTooYoungAreRefused(int? status, int? age, bool mayPlay, bool isAdult)
    {
        Answer(new Signals(status, age));
        var check = _ages.CheckVerification();
        _host.Run(0.2f);
        // A refused check must still be waiting for the popup here, while an allowed one has
        // finished already.
        Assert.Equal(mayPlay, check.IsCompleted);
        // Runs for allowed players as well, whose popup was never added to the world, so that all
        // cases share one path.
        _popup!.Get<AgeNotVerifiedPopup>()!.Close();
        _host.Run(0.2f);
        Assert.Equal((mayPlay, isAdult, !mayPlay), (_host.Finish(check), _ages.IsAdult, _host.IsQuitting));
        // A refusal loads the consent service before it rejects everything. An allowed player
        // leaves the list empty.
        Assert.Equal(mayPlay ? [] : ["start", "reject"], _done);
        Assert.Equal(!mayPlay, CcpaToggleDisabled);
    }

    [Fact]
    public void TheBackendCanOnlyAddToTheUsualLists()
    {
        // The backend's text only blocks status 7. The result must be 3 and 7, so the built-in 3
        // survives and the told code is appended, and the list of verified codes keeps its 4.
        const string Told = """{"age_verification_configuration":{"blocked_statuses_config":{"status_codes":{"status_codes_to_block":[7]}}}}""";
        var codes = JsonConvert.DeserializeObject<ClientConfigData>(Told)!.AgeVerificationClientConfig!.AppBlockedConfiguration.StatusCodes;
        Assert.Equal([3, 7L], codes.UnVerifiedStatusCodes);
        Assert.Equal([4], codes.VerifiedStatusCodes);
    }

    [Fact]
    public void WithoutItsPopupTheGameStillEnds()
    {
        // Status 3 is refused. As the popup can't be loaded, nobody could close it, so the check
        // must finish without waiting for that.
        Answer(new Signals(3, 40));
        _popup = null;
        Assert.False(_host.Finish(_ages.CheckVerification()));
        Assert.True(_host.IsQuitting);
    }

    [Fact]
    public void TheStartDoesntWaitForASilentAppStore_AndUsesItsLateAnswerNextTime()
    {
        Action<IAgeSignalsResult?>? answer = null;
        // Keeps the listener instead of calling it, so the store stays silent until the test
        // invokes answer.
        _host.Part<AgeSignalsManager>().CheckAgeSignals = () => new Question(listener => answer = listener);
        var provider = new AndroidAgeVerificationProvider(new() { TimeoutInMilliseconds = 3000 }, static _ => { });
        var check = provider.CheckAgeAsync(false);
        // Longer than the timeout of 3000 milliseconds, so the check ends with an error and not
        // with an answer.
        _host.Run(4);
        Assert.Equal(
            (AgeVerificationStatus.Error, "Age verification check timed out"),
            (_host.Finish(check).Status, _host.Finish(check).Error!.Message));
        // The first check is over by now, but its listener must still store this answer, because
        // the next call asks for the cached one.
        answer!(new Signals(0, 20));
        Assert.Equal(AgeVerificationStatus.AdultVerified, _host.Finish(provider.CheckAgeAsync(useCached: true)).Status);
        Assert.Equal((true, null), _host.Finish(provider.IsEligibleAsync()));
    }

    private void Answer(Signals signals) => _host.Part<AgeSignalsManager>().CheckAgeSignals = () => new Question(listener => listener(signals));

    Task<LoadResult<SceneObject>> IAssetManager.InstantiateAsync(IAsset? asset, LogOptions logOptions, SceneObject? parent)
    {
        // A popup only appears on the screen once it is in the world, so it is added before the
        // load is reported as a success.
        if (_popup != null)
            _host.World.Add(_popup);
        return Task.FromResult(_popup == null ? LoadResult<SceneObject>.Fail : LoadResult<SceneObject>.Success(_popup, default));
    }

    Task<LoadResult<T>> IAssetManager.LoadAssetAsync<T>(IAsset? asset, LogOptions logOptions) => throw new NotSupportedException();
    Task<DownloadOperationResult> IAssetManager.DownloadDependencies(IAsset? asset, LogOptions logOptions) => throw new NotSupportedException();
    bool IAssetManager.IsCached(IAsset? asset) => true;
    void IAssetManager.Release(object? obj) { }

    Task<bool> IOneTrustService.LoadOneTrust(CancellationToken token)
    {
        _done.Add("start");
        return Task.FromResult(true);
    }

    void IOneTrustService.AcceptAll() => _done.Add("accept");
    void IOneTrustService.RejectAll() => _done.Add("reject");
    bool IOneTrustService.GetStatus() => true;
    void IOneTrustService.DeleteCorruptedFile() { }

    private sealed class Question(Action<Action<IAgeSignalsResult?>> onListen) : IAgeSignalsTask
    {
        public void AddOnSuccessListener(Action<IAgeSignalsResult?> onSuccess) => onListen(onSuccess);
        /// <summary>
        /// Ignored, so a question either succeeds or stays unanswered.
        /// </summary>
        public void AddOnFailureListener(Action<Exception?> onFailure) { }
    }

    private sealed record Signals(int? Status, int? Age) : IAgeSignalsResult
    {
        public int? UserStatus() => Status;
        public int? AgeLower() => Age;
        /// <summary>
        /// Throws, so the expected results can't depend on an upper age.
        /// </summary>
        public int? AgeUpper() => throw new NotSupportedException();
        public long? MostRecentApprovalDate() => null;
        public string? InstallId() => "here";
    }
}
