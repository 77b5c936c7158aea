using Nelvora.Engine.Drawing;
using Quillfen.Nelvora.AssetManagement.Data;

namespace UI;

/// <summary>How a picture that may have to be downloaded is shown.</summary>
public sealed record AsyncSpriteLoaderParams(
    string Identifier, bool HideLoader, bool HideOnReload, SceneObject Content, IAsset? LoaderAsset, float LoaderAppearThreshold);

/// <summary>Events by which the loader tells its owner what to show.</summary>
public sealed class AsyncSpriteEvents
{
    public event Action<Sprite?>? OnSpriteChanged;
    public event Action<float>? OnAlphaChanged;

    /// <summary>Something that turns stands in for the picture.</summary>
    public event Action<SceneObject?>? OnLoaderShow;
    public event Action? OnLoaderHide;

    public void InvokeSpriteChanged(Sprite? sprite) => OnSpriteChanged?.Invoke(sprite);
    public void InvokeAlphaChanged(float alpha) => OnAlphaChanged?.Invoke(alpha);
    public void InvokeLoaderShow(SceneObject? loader) => OnLoaderShow?.Invoke(loader);
    public void InvokeLoaderHide() => OnLoaderHide?.Invoke();
}

public sealed record AsyncSpriteLoaderImpressionPayload(SceneObject Transform, string Asset);

public sealed class AsyncSpriteLoaderImpressionSignal : Signal<AsyncSpriteLoaderImpressionPayload>;
