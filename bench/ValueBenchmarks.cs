using BenchmarkDotNet.Attributes;
using Skarn.Foundation;

namespace Skarn.Bench;

/// <summary>What every message and every change of an object passes through. None of it may allocate once it has run.</summary>
[MemoryDiagnoser]
public class ValueBenchmarks
{
    static readonly string[] Names = Enumerable.Range(0, 64).Select(i => "attribute" + i).ToArray();

    readonly StoreArchive _store = new(1024);
    readonly LoadArchive _load = new();
    readonly VarList _message = new();
    readonly Hero _hero = new();
    int _changes;

    sealed class Hero : QxObject
    {
        public Hero()
        {
            attributes = new();
            records = new();
        }

        public override bool needInvokeCallback => true;
        public override bool delayAddCallback => false;
    }

    [GlobalSetup]
    public void Setup()
    {
        foreach (var name in Names) _hero.AddAttr(name, VarType.Int32);
        _hero.AddAttrCallback(Names[40], _ => _changes++);
        _message.AddInt32(5);
        _message.AddBoolean(true);
        _message.Add(new ObjectID(3, 7));
        _message.Add(new Point3(100, 0, -200));
        _store.WriteVarList(_message);
    }

    [Benchmark]
    public void RentAndReturnList()
    {
        var list = VarList.Create(3);
        list.SetInt32(0, 5);
        list.SetInt32(1, 6);
        list.SetInt32(2, 7);
        list.Release();
    }

    [Benchmark]
    public void WriteList()
    {
        _store.Seek(0);
        _store.WriteVarList(_message);
    }

    [Benchmark]
    public int ReadList()
    {
        _load.SetData(_store.GetData(), 0, _store.GetLength());
        var list = _load.ReadVarList();
        var first = list.GetInt32(0);
        list.Release();
        return first;
    }

    [Benchmark]
    public int QueryAttribute() => (int)_hero.QueryAttr(Names[40]);

    [Benchmark]
    public bool SetWatchedAttribute() => _hero.SetAttr(Names[40], _changes);
}
