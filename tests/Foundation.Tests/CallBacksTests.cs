/*
 * Checks the order and the membership rules of CallBacks, above all when handlers change the list
 * during a call. Handlers write to _calls, so each test compares one list that shows who ran, in
 * what order and with which argument.
 */
namespace Skarn.Foundation.Tests;

public class CallBacksTests
{
    readonly CallBacks<string> _callbacks = new();
    readonly List<string> _calls = [];

    void First(string arg) => _calls.Add("first " + arg);

    void Second(string arg) => _calls.Add("second " + arg);

    void RemoveItself(string arg)
    {
        _calls.Add("once " + arg);
        // Each method group makes a new delegate, so removal has to go by equality of target and
        // method, not by reference.
        _callbacks.Remove(RemoveItself);
    }

    [Fact]
    public void Handlers_run_in_order_and_each_once()
    {
        _callbacks.Add(First);
        _callbacks.Add(Second);
        _callbacks.Add(First);
        _callbacks.Invoke("a");

        _callbacks.Remove(First);
        _callbacks.Add(First);      // revived in its old place
        _callbacks.Invoke("b");

        _callbacks.Clear();
        _callbacks.Invoke("c");

        Assert.Equal(["first a", "second a", "first b", "second b"], _calls);
    }

    [Fact]
    public void Handlers_may_change_the_list_while_they_run()
    {
        _callbacks.Add(RemoveItself);
        _callbacks.Add(_ => _callbacks.Add(Second));
        _callbacks.Add(First);

        // Second is added during this call and still runs in it. The second call adds it again,
        // which has no effect.
        _callbacks.Invoke("a");
        _callbacks.Invoke("b");

        Assert.Equal(["once a", "first a", "second a", "first b", "second b"], _calls);
    }

    [Fact]
    public void A_change_caused_by_a_handler_reaches_all_handlers_and_skips_none_of_the_outer_call()
    {
        _callbacks.Add(RemoveItself);
        _callbacks.Add(arg =>
        {
            // The inner call runs after the first handler has removed itself. Closing the gap at
            // that moment would shift the places under the outer call, which would then miss
            // First.
            if (arg == "outer") _callbacks.Invoke("inner");
        });
        _callbacks.Add(First);

        _callbacks.Invoke("outer");

        Assert.Equal(["once outer", "first inner", "first outer"], _calls);
    }
}
