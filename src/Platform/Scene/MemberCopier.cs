using System.Linq.Expressions;

namespace Skarn.Platform;

/// <summary>Fills the members of a fresh object from another of its class.</summary>
sealed class MemberCopier
{
    /// <summary>Compiling pays for what is copied often, such as the rows of a list; most classes are not.</summary>
    const int CopiesBeforeCompiling = 200;

    static readonly Dictionary<Type, MemberCopier> Known = [];

    readonly Type _type;
    readonly AuthoredMember[] _members;
    int _copies;
    Action<object, object, Func<object?, object?>>? _compiled;

    MemberCopier(Type type) => (_type, _members) = (type, AuthoredMembers.Of(type).Copied);

    public static MemberCopier Of(Type type)
    {
        if (!Known.TryGetValue(type, out var copier)) Known[type] = copier = new(type);
        return copier;
    }

    /// <summary>What the copy gets in place of a node, list or other thing that it shall not share is up to the exchange.</summary>
    public void Copy(object source, object copy, Func<object?, object?> exchange)
    {
        // Not structs: their boxes would be filled in vain.
        if (_copies++ == CopiesBeforeCompiling && _type.IsClass) _compiled = Compile();
        try
        {
            _compiled?.Invoke(source, copy, exchange);
            if (_compiled is not null) return;
        }
        catch
        {
            // One member refuses its value: the way below tells of it and sets the others.
        }
        foreach (var member in _members) Copy(member, source, copy, exchange);
    }

    static void Copy(AuthoredMember member, object source, object copy, Func<object?, object?> exchange)
    {
        try
        {
            var value = member.Get(source);
            // Most members still have the value they begin with: setting it again could set something off.
            if (!Equals(value, member.Get(copy))) member.Set(copy, exchange(value));
        }
        catch (Exception e)
        {
            GameLoop.Report(e);
        }
    }

    /// <summary>The same for all members, without reflection.</summary>
    Action<object, object, Func<object?, object?>> Compile()
    {
        ParameterExpression source = Expression.Parameter(typeof(object)), copy = Expression.Parameter(typeof(object)), exchange = Expression.Parameter(typeof(Func<object?, object?>));
        ParameterExpression from = Expression.Variable(_type), to = Expression.Variable(_type);
        List<Expression> steps = [Expression.Assign(from, Expression.Convert(source, _type)), Expression.Assign(to, Expression.Convert(copy, _type))];
        foreach (var (_, type, info, _, _, _) in _members)
        {
            Expression value = Expression.MakeMemberAccess(from, info), present = Expression.MakeMemberAccess(to, info);
            var comparer = Expression.Property(null, typeof(EqualityComparer<>).MakeGenericType(type), "Default");
            var isShared = type.IsValueType && !AuthoredMembers.Of(Nullable.GetUnderlyingType(type) ?? type).IsAuthored;
            var taken = isShared ? value : Expression.Convert(Expression.Invoke(exchange, Expression.Convert(value, typeof(object))), type);
            steps.Add(Expression.IfThen(Expression.Not(Expression.Call(comparer, "Equals", null, value, present)), Expression.Assign(present, taken)));
        }
        return Expression.Lambda<Action<object, object, Func<object?, object?>>>(Expression.Block([from, to], steps), source, copy, exchange).Compile();
    }
}
