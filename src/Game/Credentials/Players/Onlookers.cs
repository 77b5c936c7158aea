using Nelvora.Engine.Storage;
using Nelvora.Game.Presentation.Theme;

namespace Nelvora.Game.Credentials.Players;

/// <summary>The animals that cheer while others play.</summary>
public static class Onlookers
{
    /// <summary>Shows no animal twice: an onlooker that looks like one of the players is replaced by another animal.</summary>
    /// <param name="icons">The players' animals.</param>
    public static void GiveWay(this SceneObject onlookers, params IEnumerable<int> icons)
    {
        var animals = GameHost.Current.Part<ContentResources>().Load<string[]>("avatars") ?? [];
        List<Animal> there = [];
        onlookers.GetAllInChildren(there, includeInactive: true);
        HashSet<string> playing = [.. icons.Select(icon => animals.ElementAtOrDefault(icon) ?? animals.FirstOrDefault()).OfType<string>()];
        Queue<string> free = new(animals.Except(playing).Except(there.Select(static onlooker => onlooker.Kind)));
        foreach (var onlooker in there.Where(onlooker => playing.Contains(onlooker.Kind)))
        {
            if (free.TryDequeue(out var other))
                onlooker.Show(onlooker.Picture.Replace(onlooker.Kind, other, StringComparison.Ordinal));
        }
    }
}
