namespace System.Runtime.CompilerServices;

/// <summary>Lets the compiler build records for this old target.</summary>
internal static class IsExternalInit;
