namespace Quillfen.Nelvora.Common.Extensions;

/// <summary>Finds parts below an object.</summary>
public static class TransformExtensions
{
    /// <summary>One from each object below the given one, parents before their children.</summary>
    public static List<T> GetAllChildrenOfType<T>(this SceneObject parentTransform, List<T>? allChildrenOfType = null) where T : class
    {
        var found = allChildrenOfType ?? [];
        foreach (var child in parentTransform)
        {
            if (child.Get<T>() is { } match)
                found.Add(match);
            child.GetAllChildrenOfType(found);
        }
        return found;
    }
}
