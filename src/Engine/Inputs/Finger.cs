using System.Numerics;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Engine.Inputs;

/// <summary>A text with a key, by which it can be found in every language.</summary>
public interface IKeyedWords
{
    /// <summary>The key with its amounts. Empty while a text without a key is shown.</summary>
    string Key { get; }
}

/// <summary>
/// A scripted player: finds things by what can be read, by its key or by their picture's name, and touches them where a hand would.
/// </summary>
public sealed class Finger(GameHost host)
{
    private readonly List<Graphic> _hits = [];

    /// <summary>Whether this text (its words or its key), or a picture of this name, is on any canvas, even if something covers it.</summary>
    public bool Sees(string textOrIcon) => All(textOrIcon).Any();

    /// <summary>Returns the place where this text or picture can be tapped, or null.</summary>
    public Vector2? PlaceOf(string textOrIcon) => All(textOrIcon).Select(PlaceToTouch).FirstOrDefault(static place => place != null);

    /// <summary>Puts the finger down and lifts it within the next frames.</summary>
    public void Tap(string textOrIcon)
    {
        var place = PlaceOf(textOrIcon)
            ?? throw new InvalidOperationException(Sees(textOrIcon)
                ? $"\"{textOrIcon}\" can be seen, but not tapped: it is covered or no button"
                : $"nobody sees \"{textOrIcon}\"; the texts are: {string.Join(", ", Texts())}");
        TapAt(place);
    }

    /// <summary>False when nothing with this text or picture can be tapped now.</summary>
    public bool TryTap(string textOrIcon)
    {
        if (PlaceOf(textOrIcon) is not { } place)
            return false;
        TapAt(place);
        return true;
    }

    /// <summary>Taps where a picture points: the place at which it hangs. False while it isn't seen.</summary>
    public bool TryFollow(string pointer)
    {
        if (All(pointer).FirstOrDefault()?.Parent is not { } place)
            return false;
        TapAt(host.Part<CanvasRenderer>().CameraOf(place.GetInParents<Canvas>()!).ToScreen(place.Transform.Position));
        return true;
    }

    /// <summary>Returns the places of a coarse grid that react to a touch.</summary>
    public IEnumerable<Vector2> PlacesToTap()
    {
        const int Columns = 12, Rows = 26;
        var cell = host.Part<CanvasRenderer>().ScreenSize / new Vector2(Columns, Rows);
        for (var i = 0; i < Columns * Rows; i++)
        {
            var place = cell * new Vector2(i % Columns + 0.5f, i / Columns + 0.5f);
            HitTest.FindAll(place, _hits);
            if (_hits.Count > 0 && TouchedAbove(_hits[0].SceneObject) is { } handler && handler.Get<Button>()?.CanInteract != false)
                yield return place;
        }
    }

    /// <summary>Taps a place, in pixels from the lower left corner.</summary>
    public void TapAt(Vector2 place)
    {
        host.Part<TouchInput>().Press(place);
        host.Part<TouchInput>().Release(place);
    }

    /// <summary>Returns all texts on canvases, from back to front.</summary>
    public IEnumerable<string> Texts() =>
        Nodes().Select(node => node.Get<Text>()?.ShownText).Where(text => !string.IsNullOrEmpty(text)).Select(text => text!);

    /// <summary>Names the object at the middle of the screen that would get a touch, and its parents. Helps to see what blocks the game.</summary>
    public string Reaches()
    {
        HitTest.FindAll(host.Part<CanvasRenderer>().ScreenSize / 2, _hits);
        List<string> names = [];
        for (var node = _hits.FirstOrDefault()?.SceneObject; node != null; node = node.Parent)
            names.Add(node.Name);
        return string.Join(" in ", names);
    }

    private IEnumerable<SceneObject> All(string textOrIcon) =>
        Nodes().Where(node => node.Name == textOrIcon || node.Get<Text>()?.ShownText == textOrIcon || node.Get<IKeyedWords>()?.Key == textOrIcon);

    private IEnumerable<SceneObject> Nodes()
    {
        var canvases = host.Part<CanvasRenderer>().SortedCanvases().ToArray();
        return canvases.Where(canvas => canvas.Enabled).SelectMany(canvas => Below(canvas.SceneObject, canvas));
    }

    private static IEnumerable<SceneObject> Below(SceneObject node, Canvas group)
    {
        if (!node.Active || (node != group.SceneObject && node.Get<Canvas>() is { } inner && (!inner.Enabled || inner.OverrideSorting)))
            yield break;
        yield return node;
        for (var i = 0; i < node.ChildCount; i++)
        {
            foreach (var found in Below(node.Child(i), group))
                yield return found;
        }
    }

    /// <summary>The middle of the part, if a touch there reaches what reacts to it.</summary>
    private Vector2? PlaceToTouch(SceneObject part)
    {
        if (part.Transform is not RectTransform rect || TouchedAbove(part) is not { } handler)
            return null;
        var canvas = part.GetInParents<Canvas>()!;
        var place = host.Part<CanvasRenderer>().CameraOf(canvas).ToScreen(rect.ToWorld(new Vector3(rect.Rect.Center, 0)));
        if (!IsOnScreen(place))
            return null;
        HitTest.FindAll(place, _hits);
        return _hits.Count > 0 && TouchedAbove(_hits[0].SceneObject) == handler ? place : null;
    }

    private bool IsOnScreen(Vector2 place) =>
        host.Part<CanvasRenderer>().ScreenSize is var screen && place is { X: >= 0, Y: >= 0 } && place.X < screen.X && place.Y < screen.Y;

    private static SceneObject? TouchedAbove(SceneObject part) =>
        Pointer.HandlerAbove<IClickTarget>(part) ?? Pointer.HandlerAbove<IPressTarget>(part);
}
