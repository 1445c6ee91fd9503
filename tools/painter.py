"""Draws SVG with the library librsvg itself: starting a program for each picture takes longer than most pictures do."""

import ctypes
import math
from pathlib import Path

from parts import Failure


class Box(ctypes.Structure):
    _fields_ = [(side, ctypes.c_double) for side in ("x", "y", "width", "height")]


class Error(ctypes.Structure):
    _fields_ = [("domain", ctypes.c_uint32), ("code", ctypes.c_int), ("message", ctypes.c_char_p)]


def library(name, **answers):
    """A library whose named operations answer something else than a whole number."""
    opened = ctypes.CDLL(name)
    for operation, answer in answers.items():
        getattr(opened, operation).restype = answer
    return opened


POINTER = ctypes.c_void_p
rsvg = library("librsvg-2.so.2", rsvg_handle_new_from_data=POINTER, rsvg_handle_new_from_file=POINTER)
cairo = library("libcairo.so.2", cairo_image_surface_create=POINTER, cairo_create=POINTER)
gobject = library("libgobject-2.0.so.0")
VERSION = [ctypes.c_uint.in_dll(rsvg, f"rsvg_{part}_version").value for part in ("major", "minor", "micro")]


def paint(place, drawing, target, zoom=1):
    """Writes the picture of an SVG file (a path), or of the text of one; `place` is named if it cannot be drawn."""
    error = ctypes.POINTER(Error)()

    def need(done):
        if not done:
            raise Failure(f"{place}: {error.contents.message.decode().strip() if error else 'cannot be drawn'}")
        return POINTER(done)

    if isinstance(drawing, Path):
        handle = need(rsvg.rsvg_handle_new_from_file(bytes(drawing), ctypes.byref(error)))
    else:
        text = drawing.encode()
        handle = need(rsvg.rsvg_handle_new_from_data(text, ctypes.c_size_t(len(text)), ctypes.byref(error)))
    width, height = ctypes.c_double(), ctypes.c_double()
    need(rsvg.rsvg_handle_get_intrinsic_size_in_pixels(handle, ctypes.byref(width), ctypes.byref(height)))
    size = [math.ceil(side.value * zoom) for side in (width, height)]
    surface = POINTER(cairo.cairo_image_surface_create(0, *size))
    brush = POINTER(cairo.cairo_create(surface))
    cairo.cairo_scale(brush, ctypes.c_double(zoom), ctypes.c_double(zoom))
    try:
        need(rsvg.rsvg_handle_render_document(handle, brush, ctypes.byref(Box(0, 0, width, height)), ctypes.byref(error)))
        if cairo.cairo_surface_write_to_png(surface, bytes(Path(target))):
            raise Failure(f"{place}: {target} cannot be written")
    finally:
        cairo.cairo_destroy(brush)
        cairo.cairo_surface_destroy(surface)
        gobject.g_object_unref(handle)
