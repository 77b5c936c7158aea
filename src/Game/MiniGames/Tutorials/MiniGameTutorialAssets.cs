using Quillfen.Nelvora.AssetManagement;
using Quillfen.Nelvora.AssetManagement.Data;
using Quillfen.Nelvora.LiveOps.Runtime.Data;

namespace Quillfen.Nelvora.MiniGameLiveOp.Runtime;

/// <summary>Finds the canvases of a small game's tutorial: in the event's bundle "ftue", or else the templates that ship with the game.</summary>
public sealed class MiniGameTutorialAssets(IRemoteBundlesService bundles)
{
    public Dictionary<string, IAsset> GetTutorialAsset(LiveOpThemeData? theme, params IEnumerable<string> steps)
    {
        var url = theme?.ClientAssets?.Find(static asset => asset.Name == "ftue")?.Url;
        return steps.ToDictionary(
            static step => step, step => string.IsNullOrEmpty(url) ? (IAsset)new AddressableAsset(step) : bundles.Register(url).GetAsset(step));
    }
}
