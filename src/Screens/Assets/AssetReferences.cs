using RemoteContentAsset = RemoteContent.RemoteAsset;

namespace RemoteContent
{
    /// <summary>An asset in a bundle that isn't part of the game.</summary>
    public class RemoteAsset(string bundleKey, string assetKey)
    {
        public string BundleKey => bundleKey;
        public string AssetKey => assetKey;
    }
}

namespace Quillfen.Nelvora.AssetManagement.Data
{
    /// <summary>Names an asset that can be loaded; its text is what logs and metrics call it.</summary>
    public interface IAsset;

    /// <summary>An entry of the game's own catalogue.</summary>
    public class AddressableAsset(string guid) : IAsset
    {
        public string AssetGUID => guid;
        public override string ToString() => guid;
    }

    public sealed class AddressableAsset<TObject>(string guid) : AddressableAsset(guid);

    public sealed class RemoteAsset(string bundleKey, string assetKey) : RemoteContentAsset(bundleKey, assetKey), IAsset
    {
        public override string ToString() => $"(Bundle:{BundleKey}, Asset:{AssetKey})";
    }

    /// <summary>A bundle that was registered; its assets are reached through it.</summary>
    public readonly record struct RemoteBundleHandle(string BundleUrl)
    {
        public RemoteAsset GetAsset(string assetKey) => new(BundleUrl, assetKey);
    }

    public enum RemoteAssetType
    {
        Bundle = 0,
        Sprite = 1,
    }
}
