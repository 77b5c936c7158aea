using Nelvora.Engine.Hosting;

namespace Nelvora.Game.Presentation.Sounds;

/// <summary>The player's two switches, asked each time that something is to sound.</summary>
public sealed class SoundSettings
{
    private static readonly PerRun<SoundSettings> Run = new(static () => new SoundSettings());

    public static SoundSettings Current => Run.Value;

    public bool IsSoundOn { get; set; } = true;
    public bool IsMusicOn { get; set; } = true;
}
