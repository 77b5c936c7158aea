namespace Nelvora.Game.Presentation.Sounds;

/// <summary>What the player wants to hear.</summary>
public interface ISoundChoice
{
    bool IsMusicOn { get; }
    bool IsSoundOn { get; }
}
