namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>The view for each kind of content. A new one is created each time.</summary>
public sealed record ContentTypeToContentView(AreYouSureContentType ContentType, Func<AreYouSureContentViewBase> ContentTypeView);

/// <summary>The middle of the popup.</summary>
public sealed class AreYouSureContentComponentView(SceneObject _contentViewHolder, List<ContentTypeToContentView> _typeToView) : Component
{
    private AreYouSureContentViewBase? _contentView;

    /// <summary>False when there is nothing to show.</summary>
    public async Task<bool> SetupContentComponent(AreYouSureContentComponentData data)
    {
        Clear();
        if (_typeToView.Find(entry => entry.ContentType == data.ContentType) is not { } known)
            return false;
        _contentView = known.ContentTypeView();
        _contentViewHolder.Add(_contentView);
        if (await _contentView.TrySetContentView(data.ContentData))
            return true;
        Clear();
        return false;
    }

    private void Clear()
    {
        if (_contentView.Alive())
            _contentView.SceneObject.DestroyNow();
        _contentView = null;
    }
}
