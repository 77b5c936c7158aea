using Quillfen.Nelvora.AssetManagement.Data;

namespace Nelvora.Game.Assets;

/// <summary>A picture that lies outside of the game. Nothing loads it yet.</summary>
public sealed class RemoteRawTextureAsset(string spritePath, string spriteLocatorId, bool useAbsoluteUrlPath) : IAsset
{
    public string SpritePath => spritePath;
    public string SpriteLocatorId => spriteLocatorId;
    public bool UseAbsoluteUrlPath => useAbsoluteUrlPath;
    public override string ToString() => spritePath;
}
