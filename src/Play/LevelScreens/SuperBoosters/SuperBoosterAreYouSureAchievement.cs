/*
 * Supplies the super booster's entry for the question whether the player really wants to give up.
 * ShouldDisplay decides whether it appears, and ContentAsset names the template that Picture
 * builds. The data record is empty because the picture doesn't depend on it, so Init has nothing
 * to apply.
 */
using Modules.SuperBooster;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.AreYouSureV2.Runtime;
using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.OfflineMode;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.SuperBoosters;

/// <summary>Warns the player that giving up the level costs the super booster.</summary>
public sealed class SuperBoosterAreYouSureAchievement(SuperboosterService booster, IOfflineService offline) : IAreYouSureAchievement
{
    /// <summary>
    /// Used by ContentAsset and by the attribute on Picture. Both must name the same address, or
    /// the asset wouldn't lead to this picture.
    /// </summary>
    private const string Template = "AreYouSure/Assets/Objects/Achievements/Superbooster";

    public string Type => "superBooster";
    public string SubType => "super_speeder";
    public int Amount => 0;
    public IAsset ContentAsset { get; } = new ResourceAsset(Template);
    public SceneObject? ContentPrefab { get; set; }
    public IAreYouSureContentItemData ContentData { get; } = new SuperBoosterAreYouSureContentItemData();

    /// <summary>
    /// While wins are still being collected, the entry stays away, as it does offline.
    /// </summary>
    public bool ShouldDisplay() => !offline.IsOffline && booster.Handler.IsActiveState();

    [Template(Template)]
    internal static SceneObject Picture() => new SuperBoosterAreYouSureContentItemView();
}

public sealed record SuperBoosterAreYouSureContentItemData : IAreYouSureContentItemData;

public sealed class SuperBoosterAreYouSureContentItemView : Component, IAreYouSureContentItemView
{
    /// <summary>The hole with its shoe, as its badge in the lobby shows it.</summary>
    public SuperBoosterAreYouSureContentItemView() => Group(190, 250, HolePicture(190, 70).At(0, -36), Icon("wingedShoe", 160).At(0, 22)).With(this);

    public void Init(IAreYouSureContentItemData itemData) { }
}
