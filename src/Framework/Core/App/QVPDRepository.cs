using Newtonsoft.Json.Linq;

namespace Quorvel.Framework;

/// <summary>
/// The packages that the program was really built with, as the build wrote them down beside it. It serves crash reports:
/// whoever reads one must know whose code ran.
/// </summary>
public sealed class QVPDRepository
{
    private static readonly Lazy<QVPDRepository> instance = new(static () => new QVPDRepository(ReadPackages()));

    private readonly IReadOnlyDictionary<string, string> packages;

    private readonly CompilerFlagBase[] compilerFlags = [new UnsafeFlag(true, "hollowmarch.engine")];

    private QVPDRepository(IReadOnlyDictionary<string, string> packages) => this.packages = packages;

    public static QVPDRepository Instance => instance.Value;

    public bool IsInstalled(string name) => packages.ContainsKey(name.ToLowerInvariant());

    /// <returns>Null for a package that is not there.</returns>
    public string? GetVersion(string name) => packages.GetValueOrDefault(name.ToLowerInvariant());

    /// <summary>Names in small letters, in their order.</summary>
    public string[] GetAllPackages() => [.. packages.Keys];

    /// <returns>-1 for a package that is not there.</returns>
    public int GetPackageIndexByName(string name) => Array.IndexOf(GetAllPackages(), name.ToLowerInvariant());

    public Dictionary<string, string> GetPackageVersionMap() => new(packages);

    public CompilerFlagBase[] GetAllCompilerFlags() => [.. compilerFlags];

    public bool IsCompilerFlagExists(string kind) => GetCompilerFlagInfo(kind) != null;

    public CompilerFlagBase? GetCompilerFlagInfo(string kind) => Array.Find(compilerFlags, flag => flag.Flag == kind);

    private static SortedDictionary<string, string> ReadPackages()
    {
        var packages = new SortedDictionary<string, string>(StringComparer.Ordinal);
        var files = AppContext.GetData("APP_CONTEXT_DEPS_FILES") as string ?? "";
        foreach (var file in files.Split(';', StringSplitOptions.RemoveEmptyEntries).Where(File.Exists))
        {
            foreach (var (package, facts) in QVJson.Parse(File.ReadAllText(file))["libraries"] as JObject ?? [])
            {
                if ((string?)facts?["type"] == "package" && package.Split('/') is [var name, var version])
                    packages[name.ToLowerInvariant()] = version;
            }
        }
        return packages;
    }
}

/// <summary>A switch that the program was compiled with, and the packages that asked for it.</summary>
public abstract record CompilerFlagBase(string Flag, params string[] PackageOwnerList);

public abstract record CompilerFlag<T>(string Flag, T Value, params string[] PackageOwnerList) : CompilerFlagBase(Flag, PackageOwnerList)
{
    public Type GetValueType() => typeof(T);
}

public abstract record CompilerFlagBoolean(string Flag, bool Value, params string[] PackageOwnerList)
    : CompilerFlag<bool>(Flag, Value, PackageOwnerList);

public abstract record CompilerFlagStringList(string Flag, string[] Value, params string[] PackageOwnerList)
    : CompilerFlag<string[]>(Flag, Value, PackageOwnerList);

public sealed record UnsafeFlag(bool Value, params string[] PackageOwnerList) : CompilerFlagBoolean("unsafe", Value, PackageOwnerList);

public sealed record DefineFlag(string[] Value, params string[] PackageOwnerList) : CompilerFlagStringList("define", Value, PackageOwnerList);

public sealed record LibFlag(string[] Value, params string[] PackageOwnerList) : CompilerFlagStringList("lib", Value, PackageOwnerList);

public sealed record ReferenceFlag(string[] Value, params string[] PackageOwnerList)
    : CompilerFlagStringList(CPF_REFERENCE, Value, PackageOwnerList)
{
    public const string CPF_REFERENCE = "reference";
}
