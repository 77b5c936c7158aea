namespace Quillfen.Nelvora.Configuration;

/// <summary>The half of the configuration that comes as keys and values. There is no source of them yet: the backend's half is all.</summary>
public sealed partial class ConfigurationResolver
{
    /// <summary>False when they could not be had.</summary>
    public Task<bool> DownloadAndParseFirebaseAsync() => Task.FromResult(ParseFirebase());

    /// <summary>Whether a configuration came of those that are here.</summary>
    public bool ParseFirebase() => true;

    /// <summary>Puts both halves together and hands them out.</summary>
    public Task Run() => Task.CompletedTask;

    /// <summary>The loading scene is gone: nothing more is awaited for it.</summary>
    public void Deinitialize()
    {
    }
}
