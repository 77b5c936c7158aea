/*
 * Moves its object to the average position of its targets whenever SetPosition is called.
 */
namespace Quillfen.Nelvora.Tutorial;

/// <summary>A thing to stand among: itself, or what it holds.</summary>
public sealed record TargetSettings(Transform? Transform, bool TraverseChildren = false, bool IncludeSelf = false);

/// <summary>Puts its object into the middle of several things.</summary>
public sealed class ItemAveragePositionerTutorialComponent(params TargetSettings[] targets) : Component
{
    public void SetPosition()
    {
        var places = targets.SelectMany(PlacesOf).ToList();
        // Without a single place the object stays where it is. Each place weighs the same, so a
        // target that yields three children counts three times.
        if (places.Count > 0)
            Transform.Position = places.Aggregate(Vector3.Zero, static (sum, place) => sum + place) / places.Count;
    }

    private static IEnumerable<Vector3> PlacesOf(TargetSettings target)
    {
        if (target.Transform is not { } transform)
            yield break;
        // A target that traverses its children is itself left out unless IncludeSelf is set.
        if (!target.TraverseChildren || target.IncludeSelf)
            yield return transform.Position;
        if (!target.TraverseChildren)
            yield break;
        foreach (var child in transform.SceneObject)
            yield return child.Transform.Position;
    }
}
