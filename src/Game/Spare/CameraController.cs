using Nelvora.Engine.Drawing;

namespace Nelvora.Game.GameLoop;

public partial class CameraController
{
    /// <summary>By the numbers that scene objects carry.</summary>
    private static readonly string[] Layers = ["Default"];

    public void SetCameraClearFlags(ClearMode clearFlags) => Camera.Clear = clearFlags;
    public void RemoveLayerFromCullingMask(string layerName) => Camera.LayerMask &= ~MaskOf(layerName);
    public void AddLayerToCullingMask(string layerName) => Camera.LayerMask |= MaskOf(layerName);

    /// <summary>No layer of that name: nothing changes.</summary>
    private static uint MaskOf(string layerName) => Array.IndexOf(Layers, layerName) is >= 0 and var layer ? 1u << layer : 0;
}
