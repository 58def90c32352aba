namespace Quorvel.Framework;

/// <summary>Describes contexts in one flowing expression: begin a context, put its data, end it, begin the next.</summary>
public sealed class ContextBuilder
{
    private ContextBuilder() { }

    public static ContextBuilder Create() => new();

    /// <summary>Opens a context; one that exists keeps its data.</summary>
    public ContextDataBuilder BeginContext(string contextName)
    {
        Context.GetInstance().CreateContext(contextName);
        return new ContextDataBuilder(this, contextName);
    }
}

public sealed class ContextDataBuilder
{
    private readonly ContextBuilder contextBuilder;
    private readonly string contextName;

    internal ContextDataBuilder(ContextBuilder contextBuilder, string contextName)
    {
        this.contextBuilder = contextBuilder;
        this.contextName = contextName;
    }

    /// <summary>The first value under a key wins unless the flag is set.</summary>
    public ContextDataBuilder PutData(string dataKey, object? data, bool updateIfExists = false)
    {
        Context.GetInstance().PutData(contextName, dataKey, data, updateIfExists);
        return this;
    }

    public ContextDataBuilder RemoveData(string dataKey)
    {
        Context.GetInstance().RemoveData(contextName, dataKey);
        return this;
    }

    public ContextBuilder EndContext() => contextBuilder;
}
