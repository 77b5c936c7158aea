/*
 * Decides which lessons a level calls for, and gives each its name, its popup's template and, for
 * things on the board, the place to light up. Initialize supplies the settings, then CanShow looks
 * for the thing in the running level. For surfaces and items, CanShow also stores what it found,
 * and the positions are read from that, so it must run before them. BlockerShowTutorialAction
 * takes the resulting lessons from a queue, creates a popup from AssetPrefab and skips a lesson
 * whose template is missing.
 */
using FeatureToggles.Runtime;
using Modules.HoleGame.Runtime.Data;
using Modules.HoleGame.Runtime.Interfaces;
using Modules.HoleGame.Runtime.ModularSurface.Data;
using Modules.HoleGame.Runtime.View;
using Modules.InLevelTutorialFlow;
using Nelvora.Core.Devices;
using Nelvora.Game.HoleGame.Catalogue;
using Nelvora.Game.Lobby.Tutorials.Flows;

namespace NewBoardEngine.Blockers;

/// <summary>Something that a level may hold for the first time.</summary>
public interface IBlockerTutorialViewData
{
    void Initialize(InLevelTutorialSettings settings);

    /// <summary>Whether this level has it.</summary>
    bool CanShow();

    /// <summary>The name under which the lesson is remembered and reported.</summary>
    string BlockerName { get; }

    /// <summary>The popup's template.</summary>
    string? AssetPrefab { get; }
}

public abstract class BaseBlockerTutorialViewData : IBlockerTutorialViewData
{
    /// <summary>
    /// Fresh settings stand here until Initialize replaces them, so reading a template early
    /// doesn't throw but doesn't see the real settings either. The templates are read from here at
    /// each call, not copied.
    /// </summary>
    protected InLevelTutorialSettings InLevelTutorialSettings { get; private set; } = new();

    public virtual void Initialize(InLevelTutorialSettings settings) => InLevelTutorialSettings = settings;
    /// <summary>
    /// A changed name no longer matches what was remembered under the old one.
    /// </summary>
    public abstract string BlockerName { get; }
    public abstract string? AssetPrefab { get; }
    public abstract bool CanShow();
}

/// <summary>Something with a place on the board, to which the camera goes.</summary>
public abstract class SurfaceBlockerTutorialViewData(IHoleGameController holeGameController) : BaseBlockerTutorialViewData
{
    protected IHoleGameController HoleGameController => holeGameController;
    /// <summary>
    /// Null while there is no level view. The searches below then find nothing, and CanShow answers
    /// false instead of throwing.
    /// </summary>
    protected HoleGameSurfaceHolderView? Surface => holeGameController.LevelView?.SurfaceView;
    /// <summary>
    /// Set by CanShow alone, and null until it has found something. Lessons about items leave it
    /// null, since they replace CanShow without calling this one.
    /// </summary>
    protected Transform? SurfaceTransform { get; private set; }

    protected abstract ModularSurfaceType SurfaceType { get; }
    /// <summary>
    /// Asks the transform anew each time, so a piece that moves is followed. Zero is also a real
    /// place on the board, so it doesn't prove that nothing was found; only CanShow tells that.
    /// </summary>
    public virtual Vector3 SurfacePosition => SurfaceTransform?.Position ?? Vector3.Zero;

    /// <summary>Where the light falls.</summary>
    public virtual Vector3 LightPosition => SurfacePosition;

    /// <summary>Returns the piece that is nearest to where the player begins.</summary>
    protected virtual Transform? GetSurfaceTransform() => Surface?.GetSurface(SurfaceType);

    /// <summary>
    /// Stores and tests in one step. Each call searches again, and a search without result also
    /// clears the piece found before.
    /// </summary>
    public override bool CanShow() => (SurfaceTransform = GetSurfaceTransform()) != null;
}

/// <summary>A ground. Its nearest piece is at its edge, so the light falls on the pieces around it, too.</summary>
public abstract class GroundBlockerTutorialViewData(IHoleGameController game) : SurfaceBlockerTutorialViewData(game)
{
    /// <summary>
    /// Starts from the piece that CanShow found, so it needs that call first. Without a surface
    /// view the light falls on SurfacePosition itself.
    /// </summary>
    public override Vector3 LightPosition => Surface?.ModularSurfaceView.GetMiddleAround(SurfaceType, SurfacePosition) ?? SurfacePosition;
}

public sealed class MudBlockerTutorialViewData(IHoleGameController game) : GroundBlockerTutorialViewData(game)
{
    public override string BlockerName => "mud";
    public override string AssetPrefab => InLevelTutorialSettings.MudBlockerTutorialPopup;
    protected override ModularSurfaceType SurfaceType => ModularSurfaceType.Mud;
}

public sealed class IceBlockerTutorialViewData(IHoleGameController game) : GroundBlockerTutorialViewData(game)
{
    public override string BlockerName => "ice";
    public override string AssetPrefab => InLevelTutorialSettings.IceBlockerTutorialPopup;
    protected override ModularSurfaceType SurfaceType => ModularSurfaceType.Ice;
}

public sealed class MovingPlatformBlockerTutorialViewData(IHoleGameController game) : SurfaceBlockerTutorialViewData(game)
{
    public override string BlockerName => "movingPlatform";
    public override string AssetPrefab => InLevelTutorialSettings.MovingPlatformBlockerTutorialPopup;
    protected override ModularSurfaceType SurfaceType => ModularSurfaceType.MovingPlatform;
}

public sealed class ConveyorBeltBlockerTutorialViewData(IHoleGameController game) : SurfaceBlockerTutorialViewData(game)
{
    public override string BlockerName => "conveyor_belt";
    public override string AssetPrefab => InLevelTutorialSettings.ConveyorBeltBlockerTutorialPopup;
    protected override ModularSurfaceType SurfaceType => ModularSurfaceType.ConveyorBelt;
}

/// <summary>Shows the number of items that the gate needs.</summary>
public sealed class GateBlockerTutorialViewData(IHoleGameController game) : SurfaceBlockerTutorialViewData(game)
{
    public override string BlockerName => "gate";
    public override string AssetPrefab => InLevelTutorialSettings.GateBlockerTutorialPopup;
    protected override ModularSurfaceType SurfaceType => ModularSurfaceType.Gate;
    /// <summary>
    /// Finds the indicator by blocker type, so SurfaceType plays no part in this search.
    /// SurfacePosition and the light then follow the indicator, not the gate's ground.
    /// </summary>
    protected override Transform? GetSurfaceTransform() => Surface?.GetSurfaceIndicator(HoleGameBlockerType.Gate);
}

public sealed class ChestBlockerTutorialViewData(IHoleGameController game) : SurfaceBlockerTutorialViewData(game)
{
    public override string BlockerName => "chest";
    public override string AssetPrefab => InLevelTutorialSettings.ChestBlockerTutorialPopup;
    protected override ModularSurfaceType SurfaceType => ModularSurfaceType.Chest;
    /// <summary>
    /// As with the gate, the place is that of the indicator and not of the nearest piece.
    /// </summary>
    protected override Transform? GetSurfaceTransform() => Surface?.GetSurfaceIndicator(HoleGameBlockerType.Chest);
}

/// <summary>An item. The lesson shows the first one of its kind that is still there.</summary>
public abstract class ItemTutorialViewData(IHoleGameController game) : SurfaceBlockerTutorialViewData(game)
{
    /// <summary>
    /// Chosen by CanShow and kept until its next search, even if the item is swallowed in between.
    /// </summary>
    private HoleGameLevelItemState? _item;

    /// <summary>
    /// The base class demands a value, but items are searched in the level's state and not by
    /// surface.
    /// </summary>
    protected override ModularSurfaceType SurfaceType => ModularSurfaceType.Main;
    /// <summary>
    /// Comes from the level's state, not from a live transform as in the base class, so it doesn't
    /// follow an item that has moved away from there.
    /// </summary>
    public override Vector3 SurfacePosition => _item?.SpawnPosition ?? Vector3.Zero;

    /// <summary>
    /// Asked for one item after another until the first match, so it should be quick and change
    /// nothing.
    /// </summary>
    protected abstract bool IsMeant(string itemId);

    public override bool CanShow()
    {
        // The state alone would be enough to find an item, but without a surface view there is
        // nothing to light up yet. The first match in the order of Values wins, which need not be
        // the nearest to the player.
        _item = Surface == null
            ? null
            : HoleGameController.CurrentLevelState?.Items.Values.FirstOrDefault(item => !item.Consumed && IsMeant(item.Id));
        return _item != null;
    }
}

public sealed class BombBlockerTutorialViewData(IHoleGameController game, IHoleGameConfiguration configuration) : ItemTutorialViewData(game)
{
    public override string BlockerName => "bomb";
    public override string AssetPrefab => InLevelTutorialSettings.BombBlockerTutorialPopup;
    protected override bool IsMeant(string itemId) => configuration.GetBombs().Contains(itemId);
}

/// <summary>The tutorial for items with a special behaviour, such as those that move.</summary>
public sealed class DynamicItemBlockerTutorialViewData(IHoleGameController game, IConfigDefaultsService configDefaultsService, string itemId)
    : ItemTutorialViewData(game)
{
    /// <summary>
    /// The whole text is the name of one lesson, even if it joins several kinds: "car_van" is a
    /// single lesson, and an item "car" or an item "van" calls for it.
    /// </summary>
    public override string BlockerName => itemId;
    /// <summary>
    /// The video is asked for only if the toggle is on and the device isn't weak. If any of this
    /// fails, or there is no video for the item, the null falls through to the plain popup. Null at
    /// the end means that the item has no lesson.
    /// </summary>
    public override string? AssetPrefab =>
        (configDefaultsService.GetToggle("video_tutorial") && !SystemInfoUtilities.IsWeakDevice()
            ? InLevelTutorialSettings.GetVideoTutorialPopup(itemId)
            : null)
        ?? InLevelTutorialSettings.GetTutorialPopup(itemId);

    /// <summary>
    /// The template is checked first, so the items aren't searched for a lesson that has no popup.
    /// </summary>
    public override bool CanShow() => AssetPrefab != null && base.CanShow();

    /// <summary>Compares whole words, or a car would be taken for a cart.</summary>
    protected override bool IsMeant(string id) => itemId.Split('_').Contains(id);
}

public sealed class SpecialItemTutorialViewData(IHoleGameController game) : BaseBlockerTutorialViewData
{
    private const string Crystal = "Crystal";

    public override string BlockerName => "SpecialItem";
    public override string AssetPrefab => InLevelTutorialSettings.SpecialItemTutorialPopup;
    /// <summary>
    /// Swallowed items count too, unlike in ItemTutorialViewData. The id must match exactly,
    /// including its capital letter. Without a level state the comparison is null == true, which
    /// gives false.
    /// </summary>
    public override bool CanShow() => game.CurrentLevelState?.Items.Values.Any(static item => item.Id == Crystal) == true;
}

/// <summary>
/// Depends on no board, level state or place: the tutorial flow service alone decides.
/// </summary>
public sealed class SuperBoosterTutorialViewData(SuperBoosterTutorialFlowService superBooster) : BaseBlockerTutorialViewData
{
    public override string BlockerName => "SuperBooster";
    public override string AssetPrefab => InLevelTutorialSettings.SuperBoosterTutorialPopup;
    public override bool CanShow() => superBooster.IsTutorialActive(TutorialIdMap.SuperBoosterActivation);
}
