using Nelvora.Core.Foundation;
using RemoteSprites.Scripts.Runtime.Textures;

namespace RemoteSprites.Scripts.Runtime;

/// <summary>Where the pictures of one feature are saved, and how they are loaded into graphics memory.</summary>
public interface IRemoteSpriteConfig
{
    /// <summary>Pictures name their source by it.</summary>
    string UniqueId { get; }

    /// <summary>One of <see cref="PixelFormat"/>.</summary>
    int TextureFormat { get; }

    /// <summary>Small pictures share a large texture.</summary>
    bool UseAtlas { get; }

    /// <summary>Each picture has a texture to itself.</summary>
    bool UseSpriteAllocator { get; }
    int AtlasPadding { get; }
    int AtlasCellWidth { get; }
    int AtlasCellHeight { get; }
    int AtlasWidth { get; }
    int AtlasHeight { get; }

    /// <summary>0 for sharp pixels, 1 for smooth ones.</summary>
    int AtlasFilterMode { get; }

    /// <summary>How many textures pictures pass through on their way into an atlas.</summary>
    int AtlasSupportMaxSpriteAllocators { get; }

    /// <summary>How many pictures can be shown at once where there are no atlases.</summary>
    int NonAtlasSupportMaxSpriteAllocators { get; }
    string CachePath { get; }
    string EmptyAtlasResourcePath { get; }
    string TempFileSuffix { get; }

    /// <summary>Set if addresses have equal endings. Files are then named by a hash of the whole address.</summary>
    bool IncludeAssetPathInCache { get; }
}

public abstract class RemoteSpriteConfigBase : IRemoteSpriteConfig
{
    public static string EmptyAtlasResourcePath4096 =>
        Path.Combine(EngineApplication.StreamingAssetsPath, "RemoteSpritesShared", "atlasTemplate_4096_4096");

    public abstract string UniqueId { get; }
    public abstract string CachePath { get; }
    public abstract string LocalSpritesDirectoryName { get; }
    public abstract string AnalyticsContentType { get; }
    public virtual int TextureFormat => PixelFormat.Rgba32;
    public virtual bool UseAtlas => true;
    public virtual bool UseSpriteAllocator => false;
    public virtual int AtlasPadding => 8;
    public virtual int AtlasCellWidth => 256;
    public virtual int AtlasCellHeight => 256;
    public virtual int AtlasWidth => 4096;
    public virtual int AtlasHeight => 4096;
    public virtual int AtlasFilterMode => 1;
    public virtual int AtlasSupportMaxSpriteAllocators => 10;
    public virtual int NonAtlasSupportMaxSpriteAllocators => 1000;
    public virtual string EmptyAtlasResourcePath => EmptyAtlasResourcePath4096;
    public virtual string TempFileSuffix => ".tmp";
    public virtual bool IncludeAssetPathInCache => false;
}

/// <summary>The address of a picture that isn't part of the game.</summary>
public class RemoteSpriteLocation
{
    public RemoteSpriteLocation()
    {
    }

    public RemoteSpriteLocation(string? spritePath, string? spriteLocatorId, bool useAbsoluteUrlPath) =>
        (Path, SpriteLocatorId, UseAbsoluteUrlPath) = (spritePath, spriteLocatorId, useAbsoluteUrlPath);

    /// <summary>Below the static content, or a whole address.</summary>
    public string? Path { get; set; }
    public bool UseAbsoluteUrlPath { get; set; }

    /// <summary>The id of its source.</summary>
    public string? SpriteLocatorId { get; set; }
    public bool IsValid => !string.IsNullOrEmpty(Path);

    /// <summary>The prefix must end with a slash.</summary>
    public string GetAbsolutePath(string staticPrefix) => UseAbsoluteUrlPath ? Path ?? "" : staticPrefix + Path;

    public override string ToString() => $"[ Path: ({Path}) IsAbsolute: ({UseAbsoluteUrlPath}) ]";
}
