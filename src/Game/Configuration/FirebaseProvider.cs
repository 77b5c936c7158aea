using Core.GameLoop;
using Nelvora.Game.Outside;

namespace Core.FirebaseProvider;

/// <summary>Configuration as keys and texts.</summary>
public interface IFirebaseRemoteConfig
{
    /// <summary>Returns true if new values were loaded.</summary>
    Task<bool> FetchAsync();
    IReadOnlyCollection<string> Keys { get; }

    /// <summary>Empty for an unknown key.</summary>
    string GetValue(string key);
}

public interface IFirebaseInstanceProvider
{
    IFirebaseRemoteConfig FirebaseRemoteConfig { get; }

    /// <summary>Throws when the outside service can't be used.</summary>
    void CheckAndFixDependencies();
}

/// <summary>Asks no outside service, and returns the shipped values.</summary>
public sealed class FirebaseLocalRemoteConfig : IFirebaseRemoteConfig
{
    private Dictionary<string, string> _configs = [];

    public IReadOnlyCollection<string> Keys => _configs.Keys;

    public async Task<bool> FetchAsync()
    {
        _configs = await Task.Run(LocalConfigAsset.ReadTexts);
        return true;
    }

    public string GetValue(string key) => _configs.GetValueOrDefault(key, "");
}

public sealed class FirebaseInstanceProvider(OutsideServices outside) : IFirebaseInstanceProvider
{
    public IFirebaseRemoteConfig FirebaseRemoteConfig => field ??= new FirebaseLocalRemoteConfig();

    public void CheckAndFixDependencies() => outside.Call("firebase", "checked");
}
