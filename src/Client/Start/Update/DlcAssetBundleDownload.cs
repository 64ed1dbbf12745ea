namespace Skarn.Client;

/// <summary>A bundle of a new version on its way to the disk. What has come of it stays there: another try, also in another run, goes on with it.</summary>
sealed class DlcAssetBundleDownload(string name, string downUrl, UInt128 hash, string filePath)
{
    /// <summary>Bundles are read into memory as a whole.</summary>
    const long MostBytes = 512 << 20;

    long m_received;

    public string Name => name;
    public string FilePath => filePath;

    /// <summary>In bytes; 0 before <see cref="ReadSize"/>.</summary>
    public long Size { get; private set; }

    public long Received => Interlocked.Read(ref m_received);

    public async Task ReadSize()
    {
        Size = await Download.Insist(() => Download.GetSize(downUrl));
        if (Size > MostBytes) throw new InvalidDataException($"{downUrl} is larger than any bundle");
        if (new FileInfo(filePath) is { Exists: true } begun) m_received = Math.Min(begun.Length, Size);
    }

    /// <summary>Throws an <see cref="IOException"/> when the disk does not take it.</summary>
    public async Task Load()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(filePath)!);
        await Download.Insist(LoadRest, () => Received);
        Logger.Debug($"下载资源 {name} 成功, 保存到本地文件{filePath}!!");
    }

    async Task<bool> LoadRest()
    {
        // Without a buffer: at the end of a broken try nothing is left to write.
        await using var file = new FileStream(filePath, FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.Read, bufferSize: 0);
        file.Position = file.Length;
        if (file.Length < Size)
        {
            await foreach (var part in Download.Read(downUrl, file.Length))
            {
                // The player has agreed to no more.
                await file.WriteAsync(part[..(int)Math.Min(part.Length, Size - file.Length)]);
                Interlocked.Exchange(ref m_received, file.Length);
                if (file.Length == Size) break;
            }
        }
        var bytes = new byte[file.Length];
        file.Position = 0;
        await file.ReadExactlyAsync(bytes);
        if (ContentHash.Of(bytes) == hash) return true;

        // Nobody knows which part is wrong.
        file.SetLength(0);
        Interlocked.Exchange(ref m_received, 0);
        throw new InvalidDataException($"{downUrl} is cut or altered");
    }
}
