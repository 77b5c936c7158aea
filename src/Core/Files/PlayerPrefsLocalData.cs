using Nelvora.Core.Threading;
using Nelvora.Engine.Storage;

namespace Nelvora.Core.Files;

/// <summary>The device's preferences, touched only on the main thread.</summary>
public sealed class PlayerPrefsLocalData(IMainThreadDispatcher dispatcher, Preferences preferences) : ILocalData
{
    public Task<string> Get(string key, string defaultValue) => OnMainThread(() => preferences.Get(key, defaultValue));

    public Task Set(string key, string value) => OnMainThread(() =>
    {
        preferences.Set(key, value);
        preferences.Flush();
        return true;
    });

    private Task<T> OnMainThread<T>(Func<T> work)
    {
        if (ThreadUtility.IsMainThread)
            return Task.FromResult(work());
        var done = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        dispatcher.Dispatch(() =>
        {
            try
            {
                done.SetResult(work());
            }
            catch (Exception error)
            {
                done.SetException(error);
            }
        });
        return done.Task;
    }
}
