using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Drawing;

namespace Nelvora.Game.HoleGame.Notes;

/// <summary>An amount that the hole has gained. Those that come at once stand side by side along its far rim, so that each can be read.</summary>
public sealed class GainNoteView(HoleGameNotificationFlyingItemConfig config, TextStyle style, string? icon)
    : HoleGameNotificationFlyingItemView(config, style, icon)
{
    /// <summary>In canvas units: the places from the middle of the rim, where the next note stands.</summary>
    private static readonly float[] Places = [0, 92, -92, 184, -184];

    /// <summary>How much lower the outer places are, as the rim is round.</summary>
    private const float Bend = 1 / 700f;

    /// <param name="turn">Counts the notes since none was seen.</param>
    public void TakePlace(int turn)
    {
        var aside = Places[turn % Places.Length];
        Content.At(aside, -aside * aside * Bend);
    }
}
