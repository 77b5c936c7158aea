/*
 * Turns an element of the stage into solid ground or a no-draw zone, depending on words in its id.
 * Initialize settles the type first, because the type decides how the land is cut, filled and
 * rimmed. The body and the picture are both built around the centre of the vertices. Zones can be
 * shown and hidden later by the owner of the view.
 */
using Nelvora.Engine;
using Nelvora.Engine.Physics;
using Nelvora.Features.SaveThePiggy.Flatland;
using Quillfen.Nelvora.SaveThePiggy.Runtime.View.Drawing;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Environment;

public enum GroundElementType
{
    Ground = 0,
    NoDrawZone = 1,
    Unknown = 2,
}

/// <summary>Solid ground, or a place in which no line may begin or pass: that one is gone when the attack begins.</summary>
public sealed class SaveThePiggyGroundView : GameView
{
    private readonly FlatBody _body = new() { Kind = BodyKind.Static, Layer = FlatLayers.DrawBlocker, Friction = 0.7f };

    public SaveThePiggyGroundView()
    {
        var root = Group(0, 0);
        root.Add(_body);
        root.With(this);
    }

    public GroundElementType Type { get; private set; }
    public bool IsNoDrawZone => Type == GroundElementType.NoDrawZone;

    public void Initialize(ElementData? data, SaveThePiggyStageCamera camera)
    {
        Type = DetermineElementType(data?.Id ?? "");
        if (data?.Vertices is not { Count: >= 3 } vertices || Type == GroundElementType.Unknown)
        {
            Log.Warning("[SaveThePiggyGroundView] " + (data == null ? "Initialize called with null data!"
                : data.Vertices is not { Count: >= 3 } ? $"Invalid vertices for {data.Id}" : $"Unknown element type for ID: {data.Id}"));
            SceneObject.Active = false;
            return;
        }
        SceneObject.Name = $"Ground_{Type}_{data.Id}";
        var center = SaveThePiggyViewUtils.CalculateCenter(vertices);
        // Only the picture of solid ground is cut; the body below still takes the whole outline.
        var seen = IsNoDrawZone ? vertices : HoveringLand.Cut(vertices, camera);
        var land = Group(0, 0,
            HoveringLand.Filled(seen, IsNoDrawZone ? [LandMaterials.Forbidden] : LandMaterials.Soil),
            HoveringLand.Underside(seen, camera),
            HoveringLand.Rim(seen, isClosed: true, IsNoDrawZone ? new LineCoat(12, Color.Hex("FF3B4E").Fade(0.8f)) : LandMaterials.Rim));
        // The picture is drawn in the coordinates of the stage, so it is moved back by the centre
        // at which the body is placed. With the centre at (2, 0), a corner at (3, 1) lands at (1,
        // 1), just as in the body.
        land.Transform.LocalPosition = new Vector3(-center, 0);
        SceneObject.Add(land);
        _body.AddPolygon(vertices.ConvertAll(vertex => vertex - center));
        _body.Place = center;
    }

    /// <summary>
    /// This view does not listen for the attack itself: its owner must call these two.
    /// </summary>
    public void ShowNoDrawZone() => ShowIfNoDrawZone(true);
    public void HideNoDrawZone() => ShowIfNoDrawZone(false);

    /// <summary>
    /// The words for ground are tried first, so "ground_nodraw" is solid ground. An id without a
    /// known word is Unknown, which Initialize rejects.
    /// </summary>
    public static GroundElementType DetermineElementType(string id) =>
        Has(id, "ground", "brick", "platform") ? GroundElementType.Ground
        : Has(id, "nodraw", "no_draw", "restricted") ? GroundElementType.NoDrawZone
        : GroundElementType.Unknown;

    internal static bool Has(string id, params ReadOnlySpan<string> words)
    {
        foreach (var word in words)
        {
            if (id.Contains(word, StringComparison.OrdinalIgnoreCase))
                return true;
        }
        return false;
    }

    private void ShowIfNoDrawZone(bool isShown)
    {
        // Solid ground ignores both calls, so they may be sent to a mixed list of views.
        if (IsNoDrawZone)
            SceneObject.Active = isShown;
    }
}
