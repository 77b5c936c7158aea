using System.Globalization;
using System.Numerics;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Notes;

/// <summary>A small lock on what doesn't fit, with the size that it needs.</summary>
internal sealed class CoverLock : Component
{
    private const float PopSeconds = 0.14f, Above = 34;

    private readonly LocalizedText _size = Label("", Number.At(56).On(Red), 62);
    private int _told = -1;
    private float _shown;

    public CoverLock()
    {
        Group(0, 0, Card(Red, 142, 78, Icon("lock", 62).Left(10), _size.Right(8)).At(0, Above)).With(this);
        SceneObject.Active = false;
    }

    /// <param name="size">Nothing once the hole has left it.</param>
    /// <param name="top">Of the thing, on the board.</param>
    public void Point(int? size, Vector3? top)
    {
        var way = GameHost.Current.Clock.Delta / PopSeconds;
        _shown = Math.Clamp(_shown + (size != null && top != null ? way : -way), 0, 1);
        SceneObject.Active = _shown > 0;
        Transform.LocalScale = new Vector3(_shown);
        if (size is not { } needed || top is not { } place)
            return;
        Transform.Position = OverHole.OnCanvas(place, Transform.Position.Z);
        if (_told == needed)
            return;
        _told = needed;
        _size.SetNonLocalizedText(needed.ToString(CultureInfo.InvariantCulture));
    }
}
