namespace Quillfen.Nelvora.ActionSequencer;

/// <summary>Knows what the player sees of the lobby.</summary>
public interface ILobbySight
{
    /// <summary>True while a popup lies over the lobby or is about to, and while the player is elsewhere.</summary>
    bool IsCovered { get; }
}
