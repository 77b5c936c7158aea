/*
 * Repeats an online login, without the Nelvo id, until an attempt yields a result or the wait is
 * cancelled. SessionId and SessionNumber have to be set before Run.
 */
namespace Quillfen.Nelvora.Login;

/// <summary>Tries every ten seconds until the backend has answered a login.</summary>
public sealed class LoginInBackgroundCommand(IOnlineLogin login)
{
    private const double SecondsBetweenAttempts = 10;

    public bool HasCompleted { get; private set; }
    public string SessionId { get; set; } = "";
    public int SessionNumber { get; set; }

    public void Run(Action<LoginResult>? callback, CancellationToken cancellationToken) => Repeat(callback, cancellationToken).Forget();

    private async Task Repeat(Action<LoginResult>? callback, CancellationToken cancellationToken)
    {
        try
        {
            // The wait comes first, so the first attempt starts ten seconds after Run. The token
            // only reaches the wait; an attempt under way isn't cancelled.
            do
                await Wait.RealSeconds(SecondsBetweenAttempts, cancellationToken);
            while (!await Attempt(callback));
        }
        finally
        {
            // Set after a cancelled wait too, so that LoginService can start another command.
            HasCompleted = true;
        }
    }

    private async Task<bool> Attempt(Action<LoginResult>? callback)
    {
        try
        {
            if (await login.LoginOnline(useNelvoId: false, SessionId, SessionNumber) is not { } result)
                return false;
            callback?.Invoke(result);
            return true;
        }
        catch (Exception)
        {
            // Any error only ends this attempt; the next one may succeed.
            return false;
        }
    }
}
