using System.Numerics;

namespace Nelvora.Engine.Scenes;

/// <summary>Keeps an object at the weighted middle of others, at the offset that it is given.</summary>
public sealed class Follow : Component, IAfterFrame
{
    private readonly List<(Transform Source, float Weight)> _sources = [];

    public Vector3 Offset { get; set; }
    public bool FollowsRotation { get; set; }

    public void SetSource(Transform source, float weight)
    {
        _sources.RemoveAll(entry => entry.Source == source);
        if (weight > 0)
            _sources.Add((source, weight));
    }

    /// <summary>Without a source, the object stays where it is.</summary>
    public void ClearSources() => _sources.Clear();

    public void AfterFrame()
    {
        var (sum, place, turn) = (0f, Vector3.Zero, Quaternion.Identity);
        foreach (var (source, weight) in _sources)
        {
            if (!source.SceneObject.Alive())
                continue;
            sum += weight;
            place += source.Position * weight;
            turn = Quaternion.Slerp(turn, source.Rotation, weight / sum);
        }
        if (sum <= 0)
            return;
        Transform.Position = place / sum + Offset;
        if (FollowsRotation)
            Transform.Rotation = turn;
    }
}
