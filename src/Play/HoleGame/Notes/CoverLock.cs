using System.Globalization;
using System.Numerics;
using Modules.HoleGame.Runtime.View;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.HoleGame.Notes;

/// <summary>A small lock on what doesn't fit, with the size that it needs. It stays long enough to be read when the hole goes on.</summary>
internal sealed class CoverLock : Component
{
    private const float PopSeconds = 0.14f, StaysSeconds = 0.6f, Above = 44;

    private readonly LocalizedText _size = Label("", Number.At(56).On(Red), 190);
    private int _told = -1;
    private float _shown;
    private double _leaves = double.MinValue;
    private Vector3 _top;

    public CoverLock()
    {
        Group(0, 0, Card(Red, 276, 84, Icon("lock", 66).Left(10), _size.Right(8)).At(0, Above)).With(this);
        SceneObject.Active = false;
    }

    /// <param name="size">Nothing once the hole has left it.</param>
    /// <param name="top">Of the thing, on the board.</param>
    public void Point(int? size, Vector3? top)
    {
        var now = GameHost.Current.Clock.Now;
        if (size is { } needed && top is { } place)
        {
            (_top, _leaves) = (place, now + StaysSeconds);
            Tell(needed);
        }
        var way = GameHost.Current.Clock.Delta / PopSeconds;
        _shown = Math.Clamp(_shown + (now < _leaves ? way : -way), 0, 1);
        SceneObject.Active = _shown > 0;
        Transform.LocalScale = new Vector3(_shown);
        if (_shown > 0)
            Transform.Position = OverHole.OnCanvas(_top, Transform.Position.Z);
    }

    private void Tell(int needed)
    {
        if (_told == needed)
            return;
        _told = needed;
        _size.SetLocalization("Size {0}", "Size {0}", needed.ToString(CultureInfo.InvariantCulture));
    }
}
