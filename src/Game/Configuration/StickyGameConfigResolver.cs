namespace Quillfen.Nelvora.StickyConfiguration;

/// <summary>Brings the events that the player is in, as the backend has fixed them for him. No event needs it yet.</summary>
public sealed class StickyGameConfigResolver
{
    public Task Run(int progress) => Task.CompletedTask;
}
