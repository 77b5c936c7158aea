using Nelvora.Engine.Storage;

namespace Nelvora.Game.Outside.SignIn;

/// <summary>The name that is signed in at a provider on this device. The local backend accepts a token for any name.</summary>
public sealed class SignedInAccount(Preferences preferences, string provider)
{
    private readonly string _key = $"signed_in_at_{provider}";

    public string Name => preferences.Get(_key);
    public bool Exists => Name.Length > 0;
    public string Token => Exists ? "test:" + Name : "";

    /// <summary>False when the player has changed their mind.</summary>
    public async Task<bool> Ask()
    {
        if (await SignInWindow.Ask(provider) is not { } name)
            return false;
        Keep(name);
        return true;
    }

    public void Forget() => Keep("");

    private void Keep(string name)
    {
        preferences.Set(_key, name);
        preferences.Flush();
    }
}
