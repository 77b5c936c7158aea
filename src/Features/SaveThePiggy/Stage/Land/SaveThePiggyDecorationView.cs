/*
 * Shows a picture on the stage, without a body, so nothing collides with it. Initialize looks up
 * the sprite by the id in the data, then places, turns and sizes it. Data that is null or has an
 * id not in the table switches the scene object off.
 */
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.SaveThePiggy.Runtime.View.Environment;

/// <summary>Something to look at.</summary>
public sealed class SaveThePiggyDecorationView : GameView
{
    /// <summary>The pictures by the names that stages use.</summary>
    private static readonly Dictionary<string, string> Sprites = new()
    {
        ["branch"] = "hiveBranch",
        ["branchRight"] = "hiveBranch",
        ["bush"] = "stageBush",
        ["flower"] = "stageFlower",
        ["tulip"] = "stageTulip",
        ["sign"] = "stageSign",
        ["duck"] = "duck",
        ["mole"] = "buriedMole",
        ["worm"] = "buriedWorm",
        ["ants"] = "buriedAnts",
        ["chest"] = "buriedChest",
        ["fossil"] = "buriedFossil",
    };

    public SaveThePiggyDecorationView() => Group(0, 0).With(this);

    public void Initialize(DecorationData? data)
    {
        if (data == null || !Sprites.TryGetValue(data.Id ?? "", out var sprite))
        {
            if (data != null)
                Log.Warning($"[SaveThePiggyDecorationView] No sprite for id '{data.Id}'");
            SceneObject.Active = false;
            return;
        }
        SceneObject.Name = "Decoration_" + data.Id;
        this.Place(data.Position);
        // The angle changes its sign on the way: 30 in the data becomes -30 here.
        SceneObject.Transform.LocalAngles = new Vector3(0, 0, -data.Rotation);
        var picture = Icon(sprite, data.Size / StageArt.Scale).At(0, 0);
        // Both branches share one sprite, and this ending mirrors it. The case must match, as in
        // the table.
        if (data.Id!.EndsWith("Right", StringComparison.Ordinal))
            picture.Transform.LocalScale = new Vector3(-1, 1, 1);
        SceneObject.Add(StageArt.Art(picture));
    }
}
