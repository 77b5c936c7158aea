namespace ProfileCheat;

/// <summary>Runs right before the player's data is read. A developer's start can put another player there; any other start does nothing.</summary>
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
