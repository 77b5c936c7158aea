namespace Quillfen.Nelvora.SaveThePiggy.Runtime;

/// <summary>Something that runs only until its end, or until it starts again.</summary>
internal sealed class Turn
{
    private Action? _end;

    public CancellationToken Token { get; private set; }

    public CancellationToken Begin()
    {
        End();
        var source = new CancellationTokenSource();
        _end = () =>
        {
            source.Cancel();
            source.Dispose();
        };
        return Token = source.Token;
    }

    public void End()
    {
        var end = _end;
        _end = null;
        end?.Invoke();
    }
}
