/*
 * Keeps both sound settings in memory, on until a test switches them.
 */
using Nelvora.Game.Presentation.Sounds;

namespace Nelvora.Game.Tests.Presentation.Sounds;

internal sealed class FakeSoundChoice : ISoundChoice
{
    public bool IsMusicOn { get; set; } = true;
    public bool IsSoundOn { get; set; } = true;
}
