/*
 * Answers from a name in the preferences, kept under a key of its own provider. Authenticate only
 * looks whether a name is stored, while ManuallyAuthenticate opens the window and stores what is
 * entered.
 */
using Nelvora.Engine.Storage;
using Quillfen.Nelvora.Login;

namespace Nelvora.Game.Outside.SignIn;

/// <summary>Google Play Games as far as this machine has it.</summary>
public sealed class LocalPlayGames(Preferences preferences, OutsideServices outside) : IPlayGamesPlatform
{
    private readonly SignedInAccount _account = new(preferences, "Google Play");

    public string UserId => _account.Name;

    public void Activate() => outside.Report("google play", "activated");

    public Task<SignInStatus> Authenticate() => Task.FromResult(_account.Exists ? SignInStatus.Success : SignInStatus.Canceled);

    public async Task<SignInStatus> ManuallyAuthenticate() => await _account.Ask() ? SignInStatus.Success : SignInStatus.Canceled;

    /// <summary>
    /// Built from the name on each call: "Ann" gives "test:Ann", nobody gives an empty code.
    /// </summary>
    public Task<string> RequestServerSideAccess(bool forceRefreshToken) => Task.FromResult(_account.Token);
}
