using Nelvora.Engine.Hosting;

namespace ProfileCheat;

/// <summary>The last moment before the player's data is read: a developer's start puts a player of its own in place. No other start does anything here.</summary>
public sealed class DownloadAndCacheProfilesForCheatCommand
{
    public void Execute() => GameHost.Current.Part<DeveloperProfile>().PutInPlace?.Invoke();
}

/// <summary>The player as whom a developer wants to play.</summary>
public sealed class DeveloperProfile : IHostPart
{
    public Action? PutInPlace { get; set; }

    public void Attach(GameHost host)
    {
    }
}
