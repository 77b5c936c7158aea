namespace Nelvora.Game.Presentation.Sounds;

/// <summary>The player's choice for music and sounds.</summary>
public interface ISoundChoice
{
    bool IsMusicOn { get; }
    bool IsSoundOn { get; }
}
