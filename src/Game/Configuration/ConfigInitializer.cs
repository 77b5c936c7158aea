using Core.FirebaseProvider;

namespace Core.FirebaseProvider
{
    /// <summary>Configuration as keys and texts.</summary>
    public interface IFirebaseRemoteConfig
    {
        Task<bool> FetchAsync();
        IReadOnlyCollection<string> Keys { get; }

        /// <summary>Empty for an unknown key.</summary>
        string GetValue(string key);
    }

    public interface IFirebaseInstanceProvider
    {
        IFirebaseRemoteConfig FirebaseRemoteConfig { get; }
    }
}

namespace Core.GameLoop
{
    /// <summary>Hands the configuration that ships with the game, and what was fetched of it, to the older models. None of them takes it from here yet.</summary>
    public sealed class ConfigInitializer
    {
        public void InitializeLocalConfig()
        {
        }

        public void UpdateConfigDictionaryUsingFetchedRemoteData(IFirebaseRemoteConfig firebaseRemoteConfig)
        {
        }

        public void UpdateLocalConfigDatasUsingConfigDictionary()
        {
        }
    }

    /// <summary>Starts what serves keys and values. False while there is nothing to fetch.</summary>
    public sealed class FirebaseInitializer
    {
        public Task<bool> InitializeAsync() => Task.FromResult(false);
    }
}
