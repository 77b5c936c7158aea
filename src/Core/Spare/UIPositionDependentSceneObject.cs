using System.Numerics;
using Nelvora.Core.Maths;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;

namespace Nelvora.Core.Views;

/// <summary>Stands where a part of the interface is seen.</summary>
public sealed class UIPositionDependentSceneObject : Component
{
    public RectTransform? refRectTransfom;
    public Vector3 offsetVector;

    public void MoveToDesiredPos()
    {
        // The interface and the 2D world share their coordinates.
        if (refRectTransfom is { } followed)
            Transform.Position = new Vector3(ScreenSpaceUtility.GetScreenCoordinates(followed), followed.Position.Z) + offsetVector;
    }

    public void MoveToDesiredPosForce() => MoveToDesiredPos();

    /// <summary>From pixels to the 2D world.</summary>
    public static Vector3 RectPosToWorldPos(Vector3 rectPos) =>
        GameHost.Current.Part<CanvasRenderer>().ScreenCamera.ToWorld(new Vector2(rectPos.X, rectPos.Y)) with { Z = 0 };
}
