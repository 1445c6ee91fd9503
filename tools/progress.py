"""Tells how far a long piece of work is."""


def told(doing, things, count):
    """Hands the things on, and says every tenth of the way."""
    for number, thing in enumerate(things, 1):
        yield thing
        if number * 10 // count > (number - 1) * 10 // count:
            print(f"  {doing} {number * 10 // count * 10}%", flush=True)
