using Nelvora.Game.Analytics;

namespace Quillfen.Nelvora.Login;

/// <summary>Coming back to the lobby is the moment to try a login that has failed before.</summary>
public sealed class LevelReturnRefreshCommand(ILoginService loginService, ILogger logger, KVTAnalytics kvtAnalytics)
{
    public void Execute() => Run().Forget();

    private async Task Run()
    {
        if (loginService.IsLoggedIn)
            return;
        try
        {
            await loginService.LoginWithDevice(useNelvoId: false, $"{kvtAnalytics.GetSessionId()}", kvtAnalytics.UserData.AmountSession);
        }
        catch (Exception error)
        {
            logger.Exception(error);
        }
    }
}
