using Nelvora.Core.Contracts;
using Nelvora.Game.Outside;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.StartUp.Sdks;

/// <summary>Starts the service that checks the quality of advertisements. Nothing waits for it longer than a moment.</summary>
public interface ILevelPlayService
{
    Task InitializeAdQualityAsync(CancellationToken token);
}

public sealed class LevelPlayService(OutsideServices outside, IUserInfo userInfo, ICcpaConsentProvider consent, ILogger logger)
    : ILevelPlayService, IService
{
    private const string ErrorInitializationMessage = "LevelPlay initialization failed! Error: ";
    private const double LongestWait = 1.5;

    private bool _isInitialized, _adQualityInitializationComplete;

    /// <summary>The key by which the service knows this game. It is set by the build.</summary>
    public static string AppKey { get; set; } = "";

    public Task InitializeAsync() => Task.CompletedTask;
    public Task DeinitializeAsync() => Task.CompletedTask;

    public async Task InitializeAdQualityAsync(CancellationToken token)
    {
        if (_isInitialized)
            return;
        _isInitialized = true;
        _adQualityInitializationComplete = false;
        try
        {
            outside.Call("ad quality", "starts", new { key = AppKey, user = consent.IfAllowed(userInfo.ClientDeviceId) });
            adQualitySdkInitSuccess();
            using var waiting = CancellationTokenSource.CreateLinkedTokenSource(token);
            await await Task.WhenAny(Wait.Seconds(LongestWait, waiting.Token), Wait.Until(() => _adQualityInitializationComplete, waiting.Token));
            await waiting.CancelAsync();
        }
        catch (Exception error)
        {
            _isInitialized = false;
            // A player who closes the game this early hasn't met an error.
            if (!GameHost.Current.IsQuitting)
                logger.Error(ErrorInitializationMessage + error.Message, "LevelPlay");
        }
    }

    /// <summary>The service calls this method or the next one. In both cases, the start needn't wait any longer.</summary>
    public void adQualitySdkInitSuccess() => _adQualityInitializationComplete = true;
    public void adQualitySdkInitFailed(int adQualityInitError, string errorMessage) => _adQualityInitializationComplete = true;
}

[RootInstaller]
public sealed class SdksInstaller : IInstaller
{
    public void InstallBindings(Container container)
    {
        container.Bind<LevelPlayService>().AsInterfaces().Single();
        container.Bind<Quillfen.Nelvora.Startup.StaggeredSDKInitializer>().Single();
    }
}
