namespace Quorvel.Framework;

/// <summary>
/// The small settings and states of services and game, as numbers, texts and switches under text keys. Reads are answered
/// from memory; every write goes on to the storage at once, and with "flush" to the disk. A storage that fails is
/// logged and never disturbs the caller.
/// </summary>
public interface IPersistencyService : IService, IWDataStore, IRDataStore, IListenable<string>;
